import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { cartPromoErrorClear, selectCartPromoError, selectSeenCart } from '#app/cart/index';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CheckoutOrder } from '../placing/checkout-order';

const kinds: Record<string, string> = {
  DiscountExpired: 'shared.modals.promotion-expiration.discount',
  PromoExpired: 'shared.modals.promotion-expiration.promo',
};

/** The order would cost more than the user has seen. */
@Component({
  selector: 'promotion-refresh-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ texts() + 'title' | translate }}</h2>
    </header>
    <div class="modal__content">
      @if (promotions().length) {
        <p>{{ texts() + 'text1' | translate }}</p>
        <ul>
          @for (promotion of promotions(); track $index) {
            <li>
              {{ promotion.kind | translate }} <b>{{ promotion.name }}</b>
            </li>
          }
        </ul>
      } @else {
        <p>{{ 'shared.modals.promotion-invalid.all-item-affected' | translate }}</p>
      }
      <p>{{ texts() + 'text2' | translate }}</p>
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        pageName="Promotion expired warning modal"
        [caption]="'cart.summary-page.edit-order' | translate"
        (kavClick)="edit()"
      />
      @if (!mustLookAgain()) {
        <kav-button
          buttonType="button"
          modifier="rounded common responsive"
          pageName="Promotion expired warning modal"
          [caption]="'checkout.order-without-promotions' | translate"
          (kavClick)="orderAllTheSame()"
        />
      }
    </footer>
  `,
})
export class ExpiredPromotions implements ClosingContent {
  private readonly modalService = inject(ModalService);
  private readonly checkoutOrder = inject(CheckoutOrder);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  /** Colleagues may change it behind the question. */
  private readonly seen = this.store.selectSignal(selectSeenCart)();
  private readonly promoError = this.store.selectSignal(selectCartPromoError);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  /** The country wants its customers to see the new cart before they order it. */
  protected readonly mustLookAgain = computed(() => Boolean(this.settings()?.placeOrderWithReevaluatedCart));
  protected readonly texts = computed(() =>
    this.mustLookAgain() ? 'shared.modals.promotion-invalid.' : 'shared.modals.promotion-expiration.',
  );
  protected readonly promotions = computed(() => {
    const refusal = this.promoError();
    if (!refusal || !('succeeded' in refusal)) return [];
    const { errorCodes = [], errors = [] } = refusal;
    return errorCodes.flatMap((code, index) => {
      const kind = kinds[code];
      return kind ? [{ kind, name: errors[index] ?? '' }] : [];
    });
  });

  closeRequested(): void {
    this.refresh();
    if (this.mustLookAgain()) void this.router.navigateByUrl('/cart');
  }

  protected edit(): void {
    this.refresh();
    void this.router.navigateByUrl('/cart');
  }

  /** The order waits for the new cart by itself. He knows that it may lack what was free. */
  protected orderAllTheSame(): void {
    this.refresh();
    this.checkoutOrder.createOrder({ ...this.seen, gifts: [] });
  }

  private refresh(): void {
    this.store.dispatch(cartPromoErrorClear());
    this.modalService.toggleModal(ModalId.promotionRefreshAlert, false);
  }
}
