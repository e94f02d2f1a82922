/*
 * Lets the user choose a spreadsheet and hands it to OrderUpload, whose current signal then
 * decides the texts and the look of the page. The file dialog is opened by choose, and take
 * receives the file that comes out of it. Both see to it that the user agrees before a filled cart
 * is lost: choose goes by what the store knows, and take has SharedCart look again, since time has
 * passed in between.
 */
import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CartSidebar } from '#app/cart-pages/index';
import { selectCartIsEmpty, SharedCart } from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { OrderUpload } from './order-upload';

/** Fills the cart from a spreadsheet. Files lie on computers, so phones only see the cart. */
@Component({
  selector: 'app-order-upload-template',
  imports: [
    AlertComponent,
    BackButton,
    BasePage,
    ButtonComponent,
    CartSidebar,
    PageContent,
    PageSidebar,
    TranslatePipe,
  ],
  templateUrl: './order-upload-page.html',
  styleUrl: './order-upload-page.css',
  providers: [OrderUpload],
})
export class OrderUploadPage {
  private readonly analyticService = inject(AnalyticService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly sharedCart = inject(SharedCart);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  private readonly chooser = viewChild<ElementRef<HTMLInputElement>>('chooser');
  private readonly isCartEmpty = this.store.selectSignal(selectCartIsEmpty);

  protected readonly steps = [
    'shared.mass-order.point-1',
    inject(FeaturesService).UsePackagesWithCartsAndOrders
      ? 'shared.mass-order.point-2'
      : 'shared.mass-order.point-2-pieces',
    'shared.mass-order.point-3',
    'shared.mass-order.point-4',
  ];
  /**
   * The component provides it, so each page has an instance of its own and a new visit does not
   * begin with an old upload.
   */
  protected readonly upload = inject(OrderUpload);
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  /**
   * Null until the address has come, which the template has to allow for.
   */
  protected readonly templateUrl = toSignal(this.upload.getTemplateUrl(), { initialValue: null });
  private readonly isInCart = computed(() => this.upload.current()?.log.some(({ isInCart }) => isInCart));
  /**
   * A partial upload without a single row in the cart is told as failed; with at least one row
   * there it keeps its own text.
   */
  protected readonly outcome = computed(() => {
    const status = this.upload.current()?.status ?? 'reading';
    return `shared.mass-order.${status === 'partial' && !this.isInCart() ? 'failed' : status}`;
  });
  protected readonly look = computed(() => {
    const status = this.upload.current()?.status;
    if (status === 'reading') return 'info';
    return status === 'uploaded' ? 'success' : status === 'partial' ? 'warning' : 'error';
  });

  constructor() {
    effect(() => {
      const problem = this.upload.current()?.problem;
      if (!problem) return;
      // Ties the effect to the upload alone. Signals read by textOf could otherwise run it again
      // and report the same problem twice.
      const text = untracked(() => this.textOf(`shared.mass-order.${problem}-desc`));
      this.analyticService.sendMassOrderErrorMessageClickEventInfo(text);
    });
  }

  protected async choose(): Promise<void> {
    // An upload that is already there means that its file is being replaced, which is reported as
    // a different event.
    if (this.upload.current()) this.analyticService.sendMassOrderReplaceFileClickEventInfo();
    else this.analyticService.sendMassOrderSelectFileClickEventInfo();
    if (!this.isCartEmpty() && !(await this.mayClearCart())) return;
    // Browsers open it only while they remember the click.
    this.chooser()?.nativeElement.click();
  }

  protected take(input: HTMLInputElement): void {
    // Taken out before the input is emptied, because that empties its list of files too.
    const [file] = input.files ?? [];
    // So that the same file can be chosen again, once it has been mended.
    input.value = '';
    // There is none when the dialog was left without a choice.
    if (!file) return;
    // Colleagues may have put something into the cart, also while the file was looked for.
    this.sharedCart
      .isStillSame()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(async (isSame) => {
        // No question is needed where the cart is the same, since choose has settled the matter by
        // then. Whether it is empty is read only now, so that the upload is told of the cart as it
        // stands after the check.
        if (isSame || (await this.mayClearCart())) void this.upload.take(file, !this.isCartEmpty());
      });
  }

  private async mayClearCart(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.clearCartFromFileModal);
    // A modal that is closed without an answer counts as a no.
    return answer?.isAgreed === true;
  }

  protected saveLog(): void {
    this.analyticService.sendMassOrderDownloadErrorLogClickEventInfo();
    void this.upload.saveLog();
  }

  /**
   * Reports the click only; it loads nothing itself.
   */
  protected reportTemplate(): void {
    this.analyticService.sendMassOrderDownloadTemplateSheetClickEventInfo();
  }
}
