import { Component, computed, DestroyRef, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { CustomerPermission, PermissionsService } from '#app/auth/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import {
  OrderStatusBadge,
  selectLatestOrder,
  selectOrders,
  selectPreviousOrders,
} from '#app/order-history/index';
import { ProductList } from '#app/products/index';
import { OrderPayment } from '#app/payments/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { Totals } from '#app/ui/totals/totals';
import { OrderDetailsService } from '../order-details-service';
import { getOrderTotals } from '../totals/order-totals';
import { OrderFacts } from './order-facts';

const selectKnownOrders = createSelector(
  selectOrders,
  selectPreviousOrders,
  selectLatestOrder,
  (found, previous, latest) => [...found, ...previous, ...latest],
);

/** One order: what it holds, where it stands, and what can still be done with it. */
@Component({
  selector: 'kav-order-modal',
  imports: [ButtonComponent, OrderStatusBadge, ProductList, Totals, TranslatePipe],
  templateUrl: './order-modal.html',
  styleUrl: './order-modal.css',
})
export class OrderModal {
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly orderFacts = inject(OrderFacts);
  private readonly store = inject(Store);
  private readonly known = this.store.selectSignal(selectKnownOrders);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);
  protected readonly orderDetailsService = inject(OrderDetailsService);
  protected readonly orderPayment = inject(OrderPayment);

  readonly order = input.required<Order>();

  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly settings = computed(() => this.storeSettings() ?? {});
  protected readonly maySeePrices = toSignal(
    inject(PermissionsService).checkPermission(CustomerPermission.PricingRead),
    { initialValue: false },
  );
  /** As the lists have it now: its status may change while it is open. */
  protected readonly shownOrder = computed(
    () => this.known().find(({ id }) => id === this.order().id) ?? this.order(),
  );
  protected readonly lines = computed(() =>
    this.shownOrder()
      .items.filter((line) => !line.isReturnableEmpty)
      .map((line) => ({ ...line, isOrderItem: true, orderStatus: this.shownOrder().status })),
  );
  protected readonly facts = computed(() => this.orderFacts.datesOf(this.shownOrder()));
  protected readonly notes = computed(() => this.orderFacts.notesOf(this.shownOrder()));
  /** A code follows the text where the server keeps codes. */
  protected readonly cancelReason = computed(() => {
    const { status, distributorRejectionReason, cancelReason } = this.shownOrder();
    const reason = cancelReason ?? (status === OrderStatus.Cancelled && distributorRejectionReason);
    return reason ? reason.split(',')[0] : '';
  });
  protected readonly totals = computed(() =>
    getOrderTotals(this.shownOrder(), {
      settings: this.settings(),
      configuration: this.configuration,
      addsDelivery: Boolean(this.appSettings().addFixedDeliveryChargeToOrderTotal),
      returnsEmpties: this.features.ReturnEmpties,
      ignoresOfflineDiscounts: this.features.EnableVRXIntegration,
      write: (amount) => this.write(amount),
    }),
  );

  private readonly isTimeUp = signal(false);
  protected readonly canCancel = computed(() => {
    const { cancellable, isPaymentPaid, isOfflineOrder, status } = this.shownOrder();
    const isOver = status === OrderStatus.Cancelled || status === OrderStatus.ConfirmedDelivery;
    return (
      this.features.CancelOrder &&
      cancellable &&
      !this.isTimeUp() &&
      !isPaymentPaid &&
      !isOfflineOrder &&
      !isOver
    );
  });
  protected readonly canPay = computed(() => {
    const { isPaymentCanPay, status } = this.shownOrder();
    return (
      this.features.OrderPaymentsProcessing &&
      isPaymentCanPay &&
      status !== OrderStatus.Cancelled &&
      !this.settings().hidePayNowButton &&
      !this.user()?.isPopPilotUser
    );
  });
  protected readonly canReorder = computed(() => this.orderDetailsService.canReorder(this.shownOrder()));

  constructor() {
    // The offer to cancel goes the moment it ends, not at the next visit.
    let timer: ReturnType<typeof setTimeout> | undefined;
    effect(() => {
      clearTimeout(timer);
      if (this.settings().cancelOrderByCustomerWhenOrderStatusIsSentToDistributor)
        return this.isTimeUp.set(false);
      const left = Date.parse(this.shownOrder().cancelEndDate ?? '') - Date.now();
      this.isTimeUp.set(!(left > 0));
      // Timers hold no more than 24 days.
      if (left > 0 && left < 2 ** 31) timer = setTimeout(() => this.isTimeUp.set(true), left);
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }

  protected write(amount: number): string {
    const { currencyFormat, loyaltyCurrencyFormat } = this.settings();
    const format = this.shownOrder().isBonusPointsOrder ? loyaltyCurrencyFormat : currencyFormat;
    return this.currencyFormat.transform(amount, format);
  }

  protected export(): void {
    this.modalService.toggleModal(ModalId.orderExport, true, { order: this.shownOrder() });
  }
}
