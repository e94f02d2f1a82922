import { computed, DestroyRef, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, map, skip, switchMap } from 'rxjs';
import type { Coupon } from '#app/api/marketing/types';
import { cartDeleteCoupon, cartSetCoupon, isSameCode, selectCart } from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { latinDigits } from '#app/core/text/string-helpers';
import { trackingData } from '#app/ui/bem';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { shownCoupon } from './cart-coupon';
import { CouponService } from './coupon-service';

/** The browser would fold them away in the request's path, which then empties the coupons or worse. */
const unusableCodes = ['', '.', '..'];

/** The coupon of the server's cart, and the code that a person types in one panel of totals. */
@Injectable()
export class CouponState {
  private readonly store = inject(Store);
  private readonly couponService = inject(CouponService);
  private readonly modalService = inject(ModalService);
  private readonly analyticService = inject(AnalyticService);
  private readonly storeCart = this.store.selectSignal(selectCart);
  /** Sent from here and not answered yet. */
  private redeemedCode = '';

  /** Where the summary of a checkout takes a code. */
  readonly hasPanel = injectCountryRules().takesCouponsInSummary;
  readonly offersVouchers = inject(FeaturesService).EnableViewAllCoupons;
  readonly couponValue = new FormControl('', { nonNullable: true });
  readonly isPanelOpen = linkedSignal({ source: () => this.isApplied(), computation: () => false });

  /** Until there is a cart, nobody can say that it has no coupon. */
  readonly isKnown = computed(() => Boolean(this.storeCart().id));
  readonly coupon = computed(() => this.storeCart().coupons[0]);
  readonly isPresent = computed(() => !this.isKnown() || this.coupon() !== undefined);
  readonly isApplied = computed(() => Boolean(this.coupon()?.appliedSuccessfully));
  readonly isRefused = computed(() => Boolean(this.coupon()?.code) && !this.isApplied());
  /** Gone as soon as the user says so. When the server has not removed it, the cart that is read then brings it back. */
  private readonly isRemoved = linkedSignal({ source: this.storeCart, computation: () => false });
  readonly appliedCode = computed(() =>
    this.isApplied() && !this.isRemoved() ? this.coupon()?.code : undefined,
  );
  readonly hasLines = computed(() => this.storeCart().items.length > 0);

  /** Another total may open the way to another voucher. */
  private readonly suggested = toSignal(
    toObservable(
      computed(() =>
        this.offersVouchers && this.isKnown() && !this.isApplied() ? this.storeCart().total : null,
      ),
    ).pipe(
      filter((total) => total !== null),
      switchMap(() =>
        this.couponService.getCoupons({ pageSize: 1, pageNumber: 0 }).pipe(catchError(() => EMPTY)),
      ),
      map(({ coupons: [first] }) => first),
      filter(Boolean),
    ),
  );
  private readonly used = computed(() => {
    const coupon = this.coupon();
    return coupon && shownCoupon(coupon);
  });
  readonly voucher = computed(() => (this.isApplied() ? this.used() : this.suggested()));
  /** The apply button waits for something that can be sent. */
  readonly typed = signal('');

  constructor() {
    this.couponValue.valueChanges.subscribe((value) => this.typed.set(value.trim()));
    // Whoever corrects a refused code goes on typing while the cart is read again.
    toObservable(computed(() => (this.isRemoved() ? undefined : this.coupon()?.code)))
      .pipe(filter(Boolean))
      .subscribe((code) => this.couponValue.setValue(code));
    toObservable(this.storeCart)
      .pipe(filter(({ id }) => Boolean(id)))
      .subscribe(() => this.followCart());
    toObservable(this.isPanelOpen)
      .pipe(
        skip(1),
        filter((isOpen) => !isOpen && !this.isPresent()),
      )
      .subscribe(() => this.couponValue.reset());
    inject(DestroyRef).onDestroy(() => this.modalService.toggleModal(ModalId.voucherModal, false));
  }

  readonly canApply = computed(() => !unusableCodes.includes(this.typed()));

  apply(): void {
    this.redeem(latinDigits(this.couponValue.value.trim()));
  }

  clear(): void {
    this.store.dispatch(cartDeleteCoupon());
    this.isRemoved.set(true);
    this.couponValue.reset();
  }

  use({ code }: Coupon): void {
    if (!code) return;
    this.couponValue.setValue(code);
    this.redeem(code);
  }

  openPanel(): void {
    this.isPanelOpen.set(true);
    this.analyticService.sendClickEventInfo('add_coupon_code');
  }

  trackData(pageName: string): string {
    return trackingData('Input_click', `couponCode : ${this.couponValue.value}`, pageName);
  }

  private redeem(code: string): void {
    if (unusableCodes.includes(code)) return;
    this.redeemedCode = code;
    this.store.dispatch(cartSetCoupon(code));
  }

  private followCart(): void {
    const coupon = this.coupon();
    if (!coupon && !this.hasLines()) this.couponValue.reset();
    this.couponValue.setErrors(this.isRefused() ? { custom: true } : null);
    if (!coupon || !isSameCode(coupon.code, this.redeemedCode)) return;
    this.redeemedCode = '';
    const usedVoucherItem = this.used();
    if (this.offersVouchers && this.isRefused() && usedVoucherItem) {
      this.modalService.toggleModal(ModalId.voucherModal, true, { isError: true, usedVoucherItem });
    }
  }
}
