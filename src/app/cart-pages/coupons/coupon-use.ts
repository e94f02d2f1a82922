import { computed, DestroyRef, inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import type { Coupon } from '#app/api/marketing/types';
import { cartSetCoupon, cartWithdrawCoupon, holdsCoupon, isSameCode, selectCart } from '#app/cart/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { shownCoupon } from './cart-coupon';

/** Applies one coupon of a list to the cart, and says whether it counts. */
@Service({ autoProvided: false })
export class CouponUse {
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly appliedCode = computed(
    () => this.cart().coupons.find(({ appliedSuccessfully }) => appliedSuccessfully)?.code,
  );
  /** Sent from here and not answered yet. */
  private sent?: { code: string; earlierCode?: string };

  constructor() {
    toObservable(this.cart).subscribe(() => this.followCart());
    inject(DestroyRef).onDestroy(() => this.modalService.toggleModal(ModalId.voucherModal, false));
  }

  isRedeemed({ code }: Coupon): boolean {
    return isSameCode(code, this.appliedCode() ?? '');
  }

  use({ code }: Coupon): void {
    this.sent = { code, earlierCode: this.appliedCode() };
    this.store.dispatch(cartSetCoupon(code));
  }

  /** After a failed request the cart lacks the code, and nothing is said about any other. */
  private followCart(): void {
    const { sent } = this;
    if (!sent) return;
    const coupon = this.cart().coupons.find(({ code }) => isSameCode(code, sent.code));
    if (!coupon) {
      // The cart may have arrived only after the click, with a coupon that counts.
      this.sent = { ...sent, earlierCode: sent.earlierCode ?? this.appliedCode() };
      return;
    }
    this.sent = undefined;
    const usedVoucherItem = shownCoupon(coupon);
    if (coupon.appliedSuccessfully) {
      const { earlierCode = '' } = sent;
      const replacedCode = holdsCoupon(this.cart(), earlierCode) ? '' : earlierCode;
      this.modalService.toggleModal(ModalId.voucherModal, true, { usedVoucherItem, replacedCode });
    } else {
      this.modalService.toggleModal(ModalId.voucherModal, true, { isError: true, usedVoucherItem });
      this.store.dispatch(cartWithdrawCoupon({ ...sent, code: coupon.code }));
    }
  }
}
