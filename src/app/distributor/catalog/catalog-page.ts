/*
 * Joins the catalog's unsaved changes to the frame around the page, to the dialogs and to
 * everything that may take the user away. The page provides CatalogChanges itself, so the list and
 * the page work on one instance that ends with the page. Its signals flow out to the frame through
 * effects, and the frame's save event comes back into save. Leaving, whether by the router or
 * through UnsentWork, runs through one shared question that saves, undoes or stays.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, DestroyRef, effect, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { from } from 'rxjs';
import type { ProductAvailability } from '#app/api/distributor/types';
import { PageName } from '#app/core/config/page-name';
import { FeaturesService } from '#app/core/features/features-service';
import type { CanComponentDeactivate } from '#app/core/guards/can-deactivate-guard';
import { signInPage } from '#app/core/routing/sign-in-page';
import { askBeforeUnload } from '#app/core/session/ask-before-unload';
import { UnsentWork } from '#app/core/session/unsent-work';
import {
  BasePage,
  CatalogView,
  DistributorCatalogService,
  PageContent,
  PageSidebar,
} from '#app/layout/index';
import { DistributorProductDetails } from '#app/products/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { keepFresh } from '#app/ui/keep-fresh';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { UnsavedDialog } from '#app/ui/modals/unsaved-dialog';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';
import { CatalogChanges } from './catalog-changes';
import { CatalogList } from './catalog-list';
import { DistributorCatalogProduct } from './catalog-product';
import { DisplaySettings } from './display-settings';

/** What a distributor offers: he changes it here, and saves it all at once. */
@Component({
  selector: 'kav-distributor-catalog',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    CatalogList,
    DisplaySettings,
    DistributorCatalogProduct,
    DistributorProductDetails,
    FailedLoad,
    Icon,
    ModalComponent,
    NgTemplateOutlet,
    PageContent,
    PageSidebar,
    RouterLink,
    TranslatePipe,
  ],
  providers: [CatalogChanges],
  templateUrl: './catalog-page.html',
  styleUrl: './catalog-page.css',
})
export class CatalogPage implements CanComponentDeactivate {
  private readonly features = inject(FeaturesService);
  private readonly frame = inject(DistributorCatalogService);
  private readonly modalService = inject(ModalService);
  private readonly notifications = inject(HeaderNotificationsService);
  private readonly openDialog = inject(UnsavedDialog);
  protected readonly changes = inject(CatalogChanges);

  protected readonly isGrid = inject(CatalogView).isGrid;
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly managesPrices = this.features.AllowPriceManagementOnDistributorPortal;
  protected readonly choosesDisplay = this.features.AllowDistributorsToControlStoreSettings;
  protected readonly inDetails = PageName.PRODUCTDETAILMODAL;

  /** The product whose details are open. */
  protected readonly openedId = signal<string | null>(null);
  /**
   * Looked up by id instead of keeping the record, because each switch or renewal makes new
   * records and a kept one would show old values. It is undefined while nothing is open or when
   * the product is no longer in the list.
   */
  protected readonly opened = computed(() =>
    this.changes.products().find(({ productId }) => productId === this.openedId()),
  );
  private question?: Promise<boolean>;

  constructor() {
    this.changes.load();
    keepFresh(
      () => this.changes.renew(),
      () => this.changes.exist(),
    );
    effect(() => this.frame.isChanged.next(this.changes.exist()));
    // Narrower than the line before: turning only a display setting sends true to isChanged but
    // false here, since no product differs.
    effect(() => this.frame.showNotification.next(this.changes.changed().length > 0));
    askBeforeUnload(() => this.changes.exist());
    this.frame.saveEvent.pipe(takeUntilDestroyed()).subscribe(() => void this.save());
    // The question starts only when the callback is called, as the promise is made inside it.
    const forgetPage = inject(UnsentWork).add(() => from(this.mayLeave()));
    // The frame is not provided by this page, so without the two false values its listeners would
    // be left with the last state of a page that is gone.
    inject(DestroyRef).onDestroy(() => {
      forgetPage();
      this.frame.isChanged.next(false);
      this.frame.showNotification.next(false);
    });
  }

  /** Nobody can save any more once the session is over. */
  canDeactivate(_: string, nextUrl: string): boolean | Promise<boolean> {
    // On the way to the sign-in page no question is asked; CatalogChanges hands what is unsaved to
    // its kept work when it is destroyed with the page.
    return nextUrl.startsWith(signInPage) || this.mayLeave();
  }

  protected changeAvailability(product: ProductAvailability, isAvailable: boolean): void {
    this.changes.offer(product, { isAvailable });
    this.openedId.set(null);
  }

  protected openPrices(product: ProductAvailability): void {
    this.modalService.toggleModal(ModalId.productPrice, true, product);
  }

  protected async save(): Promise<void> {
    // A failed save ends here without a word, because CatalogChanges has already told the user,
    // and the changes stay unsaved.
    if (!this.changes.exist() || !(await this.changes.save())) return;
    // On a slow network he may be setting a price by now.
    if (this.modalService.isAnyOpen())
      this.notifications.showNotification('shared.modals.distributor-catalog-changes-saved.title');
    else await this.modalService.ask(ModalId.distributorCatalogChangesSaved);
  }

  /** One question for all who ask at the same time. */
  private mayLeave(): Promise<boolean> {
    // The router and UnsentWork may both ask while a dialog is open; they then get the same
    // promise instead of a second dialog. Clearing it in finally lets the next attempt ask afresh,
    // even after a failure.
    return (this.question ??= this.ask().finally(() => (this.question = undefined)));
  }

  private async ask(): Promise<boolean> {
    // The prices of a product, whose dialog has a question of its own.
    if (!(await this.openDialog.mayLeave())) return false;
    if (!this.changes.exist()) return true;
    const answer = await this.modalService.ask(ModalId.transitionConfirmation);
    // Agreeing saves and refusing drops the changes. A dialog closed without an answer does
    // neither, so the changes still exist and the user stays.
    if (answer?.isAgreed) await this.save();
    else if (answer) this.changes.undo();
    // Asked again rather than taken from the answer: after a failed save, or a switch turned while
    // saving, something is still unsaved and leaving is refused.
    return !this.changes.exist();
  }
}
