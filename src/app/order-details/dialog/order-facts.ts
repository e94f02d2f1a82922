import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type DateValue, DeliveryMethod, type Order, OrderStatus } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';

interface Fact {
  /** A translation key. */
  title: string;
  value: string;
}

const isSet = (date?: DateValue): date is DateValue =>
  Boolean(date?.value) && date?.formattedValue !== 'Undefined';

/** When an order was placed and comes, and what was written down with it. */
@Service()
export class OrderFacts {
  private readonly dates = inject(DateFormatParserService);
  private readonly featuresService = inject(FeaturesService);
  private readonly storeService = inject(StoreService);
  private readonly translateService = inject(TranslateService);

  datesOf(order: Order): Fact[] {
    const settings = this.storeService.getSelector(selectSettingsData);
    const { deliveryDate, deliveredDate, estimatedDeliveryDate } = order;
    const isPickup =
      this.featuresService.EnableCustomerPickup &&
      order.shipments?.[0]?.shipmentMethodCode === DeliveryMethod.CustomerPickUp;
    const isExpected = !isSet(deliveryDate) && !order.isBonusPointsOrder;
    const isDelivered = order.status === OrderStatus.Delivered && settings.showDeliveriedDateInOrderDetail;
    const pickupTitle = 'shared.modals.order.date-of-pickup';
    return [
      { title: 'shared.order-list.date-of-order', value: this.placedOn(order.createdDate) },
      isExpected && {
        title: isPickup ? pickupTitle : 'shared.modals.order.estimated-delivery-title',
        value: this.day(estimatedDeliveryDate),
      },
      isSet(deliveryDate) && {
        title: isPickup ? pickupTitle : 'shared.modals.order.delivery-date-title',
        value: this.day(deliveryDate),
      },
      isDelivered &&
        isSet(deliveredDate) && {
          title: 'shared.modals.order.actual-delivery-date',
          value: this.placedOn(deliveredDate.value),
        },
      { title: 'order-details.dialog.distributor', value: order.fulfillmentCenterName ?? '' },
      { title: 'shared.modals.order.invoice-number-title', value: order.invoiceNumber ?? '' },
      settings.showOrderCreatorName && {
        title: 'shared.modals.order.ordered-by',
        value: order.customerFullName ?? '',
      },
    ].filter((fact): fact is Fact => Boolean(fact && fact.value));
  }

  notesOf(order: Order): Fact[] {
    const { ShowReceiverPhoneNumberAtCheckOutPage: showsReceiver, ShowSalesRepPhoneNumber: showsSalesRep } =
      this.featuresService;
    return [
      {
        title: 'distributor.distributor-order-modal.receiver-phone-number',
        value: showsReceiver && order.receiverPhoneNumber,
      },
      {
        title: 'distributor.distributor-order-modal.sales-reps-phone-number',
        value: showsSalesRep && order.salesRepresentativePhoneNumber,
      },
      { title: 'distributor.distributor-order-modal.po-number', value: order.purchaseOrderNumber },
      { title: 'distributor.distributor-order-modal.remarks', value: order.comment },
    ].filter((fact): fact is Fact => Boolean(fact.value));
  }

  private placedOn(date: string): string {
    return this.storeService.getSelector(selectSettingsData).displayOrderCreationDateWithTime
      ? `${this.dates.getDate(date)} ${this.dates.getTime(date)}`
      : this.dates.dateFormat(date);
  }

  private day(date?: DateValue): string {
    if (!isSet(date))
      return this.translateService.instant('shared.delivery.estimated-date-not-set') as string;
    return this.storeService.getSelector(selectStoreSettings)?.preferredDeliveryDateAsWeekOnCheckoutPage
      ? this.dates.weekDays(date.value)
      : this.dates.dateFormat(date.value);
  }
}
