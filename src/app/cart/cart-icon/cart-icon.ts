/*
 * Draws the basket in the header with a badge for the number of its lines, and opens the cart in
 * one of two ways. The store supplies the lines, the settings and the state of loading, and
 * computed signals derive the badge, the label and the animation from them. One template holds the
 * basket, and either a button that opens a sheet or a link to the cart page shows it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { hasBasketOverlay } from '../has-basket-overlay';
import { countLines } from '../line-items-count-service';
import { selectCart, selectCartItems, selectCartPending } from '../store/selectors';

/** Leads to the cart and counts its lines; empties that go back are no line of it. */
@Component({
  selector: 'kav-cart-icon',
  imports: [Icon, NgTemplateOutlet, RouterLink, TranslatePipe],
  template: `
    <ng-template #basket>
      <kav-icon name="basket" [class.waiting]="isWaiting()" [attr.data-tracking]="tracking" />
      @if (count()) {
        <span class="badge">{{ countText() }}</span>
      }
    </ng-template>
    @let label = 'cart.icon.label' | translate: { count: countText() };
    @if (opensSheet()) {
      <button class="header__button" type="button" [attr.aria-label]="label" (click)="openSheet()">
        <ng-container [ngTemplateOutlet]="basket" />
      </button>
    } @else {
      <a class="header__button" routerLink="/cart" [attr.aria-label]="label">
        <ng-container [ngTemplateOutlet]="basket" />
      </a>
    }
  `,
  styles: `
    @media (prefers-reduced-motion: no-preference) {
      .waiting {
        animation: breathe 1.6s ease-in-out infinite alternate;
      }
    }
  `,
})
export class CartIcon {
  private readonly features = inject(FeaturesService);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly modalService = inject(ModalService);
  private readonly items = inject(Store).selectSignal(selectCartItems);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  /**
   * Pending alone does not animate the basket: once the cart has an id, a later request leaves it
   * still.
   */
  private readonly cart = inject(Store).selectSignal(selectCart);
  private readonly isPending = inject(Store).selectSignal(selectCartPending);

  /** Nobody knows yet what is in it. */
  protected readonly isWaiting = computed(() => this.isPending() && !this.cart().id);
  protected readonly tracking = trackingData('icon_click', 'Cart', 'Header');
  /**
   * Returnable empties are taken out before countLines sees the lines: of three lines with one
   * such empty, it gets two. A count of 0 hides the badge.
   */
  protected readonly count = computed(() =>
    countLines(
      this.items().filter((line) => !line.isReturnableEmpty),
      this.settings(),
    ),
  );
  /**
   * Used by the badge and by the label for screen readers, which is read out even at 0, when there
   * is no badge. The settings may still be undefined here.
   */
  protected readonly countText = computed(() => writeQuantity(this.count(), this.settings()?.currencyFormat));

  /** On a phone the cart comes over the page, where the country wants it so. */
  protected readonly opensSheet = computed(() => !this.isWide() && hasBasketOverlay(this.features));

  /**
   * Reached only from the button, so only while opensSheet holds; when the screen gets wide, the
   * template changes to the link.
   */
  protected openSheet(): void {
    this.modalService.toggleModal(ModalId.basketOverlayPopup, true, 'widget');
  }
}
