import { inject, Service } from '@angular/core';
import { type Order, OrderStatus, type Shipment } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { selectWarehouses } from '#app/depots/index';
import { getPickup, isDateSet, OrderDates } from '#app/order-history/index';

export interface Fact {
  /** A translation key. */
  title: string;
  value?: string | false | null;
  /** Can be called with one touch. */
  isPhone?: boolean;
  /** Numbers that no longer hold. */
  crossedOut?: string[];
}

const text = 'shared.modals.order.';
const form = 'distributor.distributor-order-modal.';

const shown = (facts: readonly (Fact | false | undefined)[]): Fact[] =>
  facts.filter((fact): fact is Fact => Boolean(fact && fact.value));

/** When an order was placed and comes, who brings it, and what was written down with it. */
@Service()
export class OrderFacts {
  private readonly dates = inject(OrderDates);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly features = inject(FeaturesService);
  private readonly storeService = inject(StoreService);
  private readonly country = inject(ConfigurationService).getCurrentConfiguration();

  pickupOf(order: Order): Shipment | undefined {
    return this.features.EnableCustomerPickup ? getPickup(order) : undefined;
  }

  datesOf(order: Order): Fact[] {
    return shown([
      { title: 'shared.order-list.date-of-order', value: this.dates.placedOn(order.createdDate) },
      ...(this.country === 'QEL' ? this.plannedDelivery(order) : this.delivery(order)),
      {
        title: `${text}invoice-number-title`,
        value: order.invoiceNumber,
        crossedOut: order.cancelledInvoiceNumber?.split(','),
      },
      this.isSwitchedOn('showOrderCreatorName') && {
        title: `${text}ordered-by`,
        value: order.customerFullName,
      },
      ...(this.country === 'GR'
        ? [
            { title: 'shared.delivery.warehouse', value: order.plant },
            { title: 'cart.payment-method.delivery-method', value: order.deliveryMethod },
            { title: 'cart.payment-method.title', value: order.paymentTerms },
          ]
        : [{ title: 'order-details.dialog.distributor', value: this.distributorOf(order) }]),
      this.country === 'IT' && { title: `${text}sap-number`, value: order.outerId },
    ]);
  }

  notesOf(order: Order): Fact[] {
    const { ShowReceiverPhoneNumberAtCheckOutPage, ShowSalesRepPhoneNumber } = this.features;
    return shown([
      {
        title: `${form}receiver-phone-number`,
        value: ShowReceiverPhoneNumberAtCheckOutPage && order.receiverPhoneNumber,
        isPhone: true,
      },
      {
        title: `${form}sales-reps-phone-number`,
        value: ShowSalesRepPhoneNumber && order.salesRepresentativePhoneNumber,
        isPhone: true,
      },
      { title: `${form}po-number`, value: order.purchaseOrderNumber },
      { title: `${form}remarks`, value: order.comment },
    ]);
  }

  private delivery(order: Order): (Fact | false)[] {
    const { deliveryDate, deliveredDate, estimatedDeliveryDate, preferredDeliveryDate, status } = order;
    const pickup = this.pickupOf(order);
    const isBonus = order.isBonusPointsOrder;
    const isDated = isDateSet(deliveryDate);
    const expected = isDateSet(estimatedDeliveryDate) ? estimatedDeliveryDate.value : undefined;
    const isSettled = isOneOf(status, OrderStatus.Delivered, OrderStatus.Confirmed, OrderStatus.OnTheWay);
    // This country promises nothing before the distributor has confirmed, unless it releases the order by hand.
    const isPromised = this.country !== 'IT' || isSettled;
    const isReleased = !isPromised && order.extendedStatus === 'pending.distributor.unblocked';
    const isWished = isOneOf(
      status,
      OrderStatus.SentToDistributor,
      OrderStatus.Confirmed,
      OrderStatus.Received,
    );
    const calculates = this.features.ShowAndCalculateExpectedDeliveryTime;
    const settings = this.storeService.getSelector(selectStoreSettings);
    const distributorPhone = String(settings?.distributorPhoneNumber ?? '').trim();
    return [
      !isDated &&
        (isReleased || (isPromised && !isBonus && !calculates)) && {
          title: text + (pickup ? 'date-of-pickup' : 'estimated-delivery-title'),
          value: this.dates.deliveredOn(expected),
        },
      isDated && {
        title: text + (pickup ? 'date-of-pickup' : 'delivery-date-title'),
        value: this.dates.deliveredOn(deliveryDate.value),
      },
      pickup !== undefined && { title: `${text}pickup-location`, value: placeOf(pickup) },
      status === OrderStatus.OnTheWay &&
        !isBonus && {
          title: `${text}contact-distributor`,
          value: distributorPhone || 'N/A',
          isPhone: Boolean(distributorPhone),
        },
      this.isSwitchedOn('showPreferredDeliveryDate') &&
        !isBonus &&
        isWished &&
        !isPromised && {
          title: text + (calculates ? 'desired-delivery-date' : 'preferred-date-title'),
          value: this.dates.deliveredOn(preferredDeliveryDate?.value),
        },
      this.isSwitchedOn('showDeliveriedDateInOrderDetail') &&
        status === OrderStatus.Delivered &&
        isDateSet(deliveredDate) && {
          title: `${text}actual-delivery-date`,
          value: this.dates.placedOn(deliveredDate.value),
        },
    ];
  }

  /** Large customers get a week first, then the days that the shipments are planned for. */
  private plannedDelivery(order: Order): (Fact | false)[] {
    const { deliveries = [], estimatedDeliveryDate, preferredDeliveryDate, status } = order;
    const [first] = deliveries;
    const last = status === OrderStatus.Received ? first : deliveries.at(-1);
    const week =
      first?.plannedShipmentStart ??
      (isDateSet(estimatedDeliveryDate) ? estimatedDeliveryDate : preferredDeliveryDate)?.value;
    const isUnderWay = isOneOf(
      status,
      OrderStatus.OnTheWay,
      OrderStatus.Confirmed,
      OrderStatus.ConfirmedDelivery,
    );
    return [
      {
        title: `${text}estimated-delivery-title`,
        value: this.dates.deliveredOn(week) + (week ? ` (${this.dateFormats.weekSpan(week)})` : ''),
      },
      isUnderWay && {
        title: `${text}delivery-date-title`,
        value: last?.plannedShipmentEnd && this.dates.deliveredOn(last.plannedShipmentEnd),
      },
      isUnderWay && { title: `${text}outer-id-title`, value: order.outerId },
    ];
  }

  private distributorOf({ fulfillmentCenterName, isOfflineOrder, storeId }: Order): string | undefined {
    const store = this.storeService
      .getSelector(selectWarehouses)
      .find((center) => center.storeId === storeId)?.storeName;
    const usesStore = isOfflineOrder || this.isSwitchedOn('showDistributorNameOnMultiSupplierSections');
    return (usesStore && store) || fulfillmentCenterName;
  }

  private isSwitchedOn(
    name:
      | 'showDeliveriedDateInOrderDetail'
      | 'showDistributorNameOnMultiSupplierSections'
      | 'showOrderCreatorName'
      | 'showPreferredDeliveryDate',
  ): boolean {
    return Boolean(this.storeService.getSelector(selectSettingsData)[name]);
  }
}

const isOneOf = (status: OrderStatus, ...wanted: OrderStatus[]): boolean => wanted.includes(status);

const placeOf = ({ deliveryAddress }: Shipment): string => {
  const { city, countryName, firstName, line1 } = deliveryAddress ?? {};
  return [firstName, line1, city, countryName].filter(Boolean).join(', ');
};
