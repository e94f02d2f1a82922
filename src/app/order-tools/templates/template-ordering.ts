/*
 * Puts the orderable lines of the selected template into the cart and leads to the checkout. It
 * starts in order, which looks at the cart first: an empty one is filled through send at once, any
 * other brings up the template modal. When send would replace a filled cart, it consults
 * SharedCart before CartService writes the lines. Both methods share the underWay flag, which lets
 * one run go on at a time.
 */
import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { defaultIfEmpty, finalize, of, switchMap } from 'rxjs';
import { arrivedLines, CartService, selectCartIsEmpty, SharedCart } from '#app/cart/index';
import { AnalyticService, ItemListLocation, ItemLocationService } from '#app/core/analytics/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { watchPage } from '#app/core/router-state/left-page';
import { orderSimulationReset } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectOrderableTemplateLines } from './selectors';

const place = ItemListLocation.ORDER_TEMPLATES_ADD_TO_CART;
const replacement = {
  title: 'shared.modals.order-template.title.add-to-cart',
  confirm: 'shared.modals.order-template.button.yes',
};

/** Takes the selected template, or suggestion, to the checkout. */
@Service()
export class TemplateOrdering {
  private readonly alertService = inject(AlertService);
  private readonly analyticService = inject(AnalyticService);
  private readonly cartService = inject(CartService);
  private readonly rules = injectCountryRules();
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly loaderService = inject(LoaderService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly sharedCart = inject(SharedCart);
  private readonly store = inject(Store);
  private readonly lines = this.store.selectSignal(selectOrderableTemplateLines);
  private readonly isCartEmpty = this.store.selectSignal(selectCartIsEmpty);
  private readonly underWay = signal(false);

  readonly isUnderWay = this.underWay.asReadonly();

  /** What to do with a cart that holds something is for the user to say. */
  order(): void {
    if (this.underWay()) return;
    this.underWay.set(true);
    const isPageLeft = watchPage(this.router);
    this.sharedCart
      .isStillEmpty()
      .pipe(defaultIfEmpty(null))
      .subscribe((isEmpty) => {
        // Must be down before send is called, which would otherwise return at its own guard.
        this.underWay.set(false);
        // Null means that the check ended without an answer; then nothing is sent or asked.
        if (isEmpty === null || isPageLeft()) return;
        if (isEmpty) this.send(true);
        else this.modalService.toggleModal(ModalId.orderTemplates, true, { modalType: 'addToCart' });
      });
  }

  send(replacesCart: boolean): void {
    // An empty list in place of the cart would only delete it.
    if (this.underWay() || !this.lines().length) return;
    this.underWay.set(true);
    const isPageLeft = watchPage(this.router);
    // Kept for the whole run, so that the lines compared with the cart at the end are the ones
    // that were sent, even if the selection changes meanwhile.
    const lines = this.lines();
    // Nobody has agreed to lose what may have come into a cart that looks empty.
    const losesCart = () => replacesCart && !this.isCartEmpty();
    // If mayGoOn ends without a value, the switchMap below never writes anything and finalize
    // still frees the flag. What would be lost is worked out again after the answer, since the
    // cart may have changed by then.
    (losesCart() ? this.sharedCart.mayGoOn(replacement) : of(true))
      .pipe(
        switchMap(() => {
          if (replacesCart && this.rules.simulatesTaxes) this.store.dispatch(orderSimulationReset());
          // Where there is nothing to lose, they are for an empty cart.
          const taking = this.cartService.takeLines(lines, losesCart(), replacesCart);
          return this.loaderService.covered(taking).pipe(tellFailure(this.alertService));
        }),
        finalize(() => this.underWay.set(false)),
      )
      .subscribe({
        next: (cart) => {
          // What has arrived is reported even if the page has been left; only closing the modal
          // and going to the checkout depend on that.
          const arrived = arrivedLines(cart, lines);
          this.itemLocationService.addItemListLocation(arrived, place);
          this.analyticService.sendAddCartEventInfo(arrived, place);
          if (isPageLeft()) return;
          this.modalService.toggleModal(ModalId.orderTemplates, false);
          void this.router.navigateByUrl('/checkout');
        },
        // Without a handler RxJS would report the error as an unhandled one.
        error: () => undefined,
      });
  }
}
