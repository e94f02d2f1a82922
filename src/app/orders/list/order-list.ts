import { Component, computed, inject, input, output, ViewEncapsulation } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { getPaymentTexts, OrderStatusBadge } from '#app/order-history/index';
import { OrderPayment } from '#app/payments/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { DateFormatPipe } from '#app/ui/pipes/date-format';

const selectShown = createSelector(
  selectSettingsData,
  selectStoreSettings,
  selectAuthUser,
  ({ dateFormat, orderHiddenLabelPaid, showOrderCreatorName }, settings, user) => ({
    ...settings,
    dateFormat,
    orderHiddenLabelPaid,
    showOrderCreatorName,
    isPopPilotUser: user?.isPopPilotUser,
  }),
);

/** The orders of a customer, one below the other. A touch anywhere on a row opens the order. */
@Component({
  selector: 'kav-order-list',
  imports: [ButtonComponent, CurrencyFormatPipe, DateFormatPipe, Icon, OrderStatusBadge, TranslatePipe],
  templateUrl: './order-list.html',
  styleUrl: './order-list.css',
  // The list places the badge and the button that stand in its rows.
  encapsulation: ViewEncapsulation.None,
})
export class OrderList {
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly takesPayments = inject(FeaturesService).OrderPaymentsProcessing;
  protected readonly orderPayment = inject(OrderPayment);
  protected readonly shown = inject(Store).selectSignal(selectShown);

  readonly orders = input.required<readonly Order[]>();
  readonly openModal = output<Order>();

  protected readonly datePattern = computed(() =>
    this.dateFormats.parseDateFormatForDatePipe(this.shown().dateFormat || 'EEE d MMM yyyy'),
  );

  protected showsPayment({ status }: Order): boolean {
    return this.takesPayments && status !== OrderStatus.Cancelled && !this.shown().showOrderCreatorName;
  }

  protected canPay({ isPaymentCanPay }: Order): boolean {
    const { hidePayNowButton, isPopPilotUser } = this.shown();
    return Boolean(isPaymentCanPay) && !hidePayNowButton && !isPopPilotUser;
  }

  protected paymentTexts(order: Order): string[] {
    return getPaymentTexts(order, this.configuration, Boolean(this.shown().orderHiddenLabelPaid));
  }
}
