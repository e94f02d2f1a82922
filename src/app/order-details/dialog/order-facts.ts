import { inject, Service } from '@angular/core';
import { DeliveryMethod, type Order, OrderStatus } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { isDateSet, OrderDates } from '#app/order-history/index';

interface Fact {
  /** A translation key. */
  title: string;
  value: string;
}

/** When an order was placed and comes, and what was written down with it. */
@Service()
export class OrderFacts {
  private readonly dates = inject(OrderDates);
  private readonly featuresService = inject(FeaturesService);
  private readonly storeService = inject(StoreService);

  datesOf(order: Order): Fact[] {
    const settings = this.storeService.getSelector(selectSettingsData);
    const { deliveryDate, deliveredDate, estimatedDeliveryDate } = order;
    const isPickup =
      this.featuresService.EnableCustomerPickup &&
      order.shipments?.[0]?.shipmentMethodCode === DeliveryMethod.CustomerPickUp;
    const isExpected = !isDateSet(deliveryDate) && !order.isBonusPointsOrder;
    const isDelivered = order.status === OrderStatus.Delivered && settings.showDeliveriedDateInOrderDetail;
    const pickupTitle = 'shared.modals.order.date-of-pickup';
    return [
      { title: 'shared.order-list.date-of-order', value: this.dates.placedOn(order.createdDate) },
      isExpected && {
        title: isPickup ? pickupTitle : 'shared.modals.order.estimated-delivery-title',
        value: this.dates.deliveredOn(
          isDateSet(estimatedDeliveryDate) ? estimatedDeliveryDate.value : undefined,
        ),
      },
      isDateSet(deliveryDate) && {
        title: isPickup ? pickupTitle : 'shared.modals.order.delivery-date-title',
        value: this.dates.deliveredOn(deliveryDate.value),
      },
      isDelivered &&
        isDateSet(deliveredDate) && {
          title: 'shared.modals.order.actual-delivery-date',
          value: this.dates.placedOn(deliveredDate.value),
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
}
