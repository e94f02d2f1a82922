/*
 * Turns one order into the titled rows that tell when and where it comes, and who brings it.
 * datesOf is the way in: it lines up the candidates in reading order, and shown drops those that
 * are switched off or have no value. Country rules choose between two sets of delivery rows,
 * planned shipments or single days, while features and settings switch single rows. Settings,
 * depots and the chosen outlet are read from store signals at each call, so a computed signal that
 * calls datesOf follows their changes.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { type Order, OrderStatus, type Shipment } from '#app/api/orders/types';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { withCommas, writeAddress } from '#app/core/language/names-and-places';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { selectWarehouses } from '#app/depots/index';
import {
  getPickup,
  isDateSet,
  isWithoutPromise,
  OrderDates,
  tellsExpectedDay,
} from '#app/order-history/index';
import { Printing } from '#app/ui/long-list/printing';

export interface Fact {
  /** A translation key. */
  title: string;
  /**
   * A falsy value, the empty string included, keeps the whole fact out of the list, together with
   * its crossed-out numbers.
   */
  value?: string | false | null;
  /** Can be called with one touch. */
  isPhone?: boolean;
  /** Numbers that no longer hold. */
  crossedOut?: string[];
}

const text = 'shared.modals.order.';

/**
 * Two things fall out here: entries whose condition gave false or undefined, and facts without a
 * value. So [false, { title: 'a', value: '' }, { title: 'b', value: 'x' }] leaves only the fact
 * 'b', and callers need not check their values first.
 */
const shown = (facts: readonly (Fact | false | undefined)[]): Fact[] =>
  facts.filter((fact): fact is Fact => Boolean(fact && fact.value));

/** When an order was placed and comes, and who brings it. */
@Service()
export class OrderFacts {
  private readonly dates = inject(OrderDates);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly features = inject(FeaturesService);
  private readonly outletNames = inject(OutletNames);
  private readonly store = inject(Store);
  private readonly isPrinting = inject(Printing).isRunning;
  /**
   * Like inject, this has to run while the service is being constructed, so it stays a field
   * initializer.
   */
  private readonly rules = injectCountryRules();
  /**
   * Initializers run from top to bottom: this and the next three fields need the store field above
   * them.
   */
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly depots = this.store.selectSignal(selectWarehouses);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);

  pickupOf(order: Order): Shipment | undefined {
    // With the feature off, an order counts as delivered whatever its shipments say, and the
    // titles of the dates follow that.
    return this.features.EnableCustomerPickup ? getPickup(order) : undefined;
  }

  datesOf(order: Order): Fact[] {
    return shown([
      { title: 'shared.delivery.outlet-name', value: this.outletOf(order) },
      { title: 'shared.order-list.date-of-order', value: this.dates.placedOn(order.createdDate) },
      ...this.deliveryOf(order),
      {
        title: `${text}invoice-number-title`,
        value: order.invoiceNumber,
        crossedOut: order.cancelledInvoiceNumber?.split(',').filter(Boolean),
      },
      this.isSwitchedOn('showOrderCreatorName') && {
        title: `${text}ordered-by`,
        value: order.customerFullName,
      },
      ...(this.rules.namesPlant
        ? [
            { title: 'shared.delivery.warehouse', value: order.plant },
            { title: 'cart.payment-method.delivery-method', value: order.deliveryMethod },
            { title: 'cart.payment-method.title', value: order.paymentTerms },
          ]
        : [{ title: 'order-details.dialog.distributor', value: this.distributorOf(order) }]),
      this.rules.showsNumberOfBackOffice && { title: `${text}sap-number`, value: order.outerId },
    ]);
  }

  /**
   * A notification may lead to an order for another outlet than the one that is ordered for now. On paper nothing else
   * names it.
   */
  private outletOf({ outletId, outletName }: Order): string | undefined {
    // On the screen, an order without an outletId stays unnamed. While no outlet is chosen, an
    // outletId differs from undefined, so the order is named.
    const isNamed = this.isPrinting() || (outletId && outletId !== this.outlet()?.id);
    return isNamed ? this.outletNames.nameOf(outletId, outletName) : undefined;
  }

  private deliveryOf(order: Order): (Fact | false)[] {
    // The planned rows replace all those below: here neither a pickup location nor the
    // distributor's phone is added.
    if (this.rules.plansDeliveries) return this.plannedDelivery(order);
    const pickup = this.pickupOf(order);
    return [
      this.day(order),
      pickup !== undefined && { title: `${text}pickup-location`, value: placeOf(pickup) },
      order.status === OrderStatus.OnTheWay && !order.isBonusPointsOrder && this.distributorsPhone(),
      this.wishedDay(order),
      this.actualDay(order),
    ];
  }

  /** The one that is agreed on, else the one that is expected. */
  private day(order: Order): Fact | false {
    const { deliveryDate, estimatedDeliveryDate } = order;
    // For a pickup, both the agreed and the expected day carry the same title, so the name passed
    // in counts only for deliveries.
    const titleOf = (name: string) => text + (this.pickupOf(order) ? 'date-of-pickup' : name);
    if (isDateSet(deliveryDate)) {
      return { title: titleOf('delivery-date-title'), value: this.dates.deliveredOn(deliveryDate.value) };
    }
    // Whether an expected day may be told is decided apart from whether one is set: the order may
    // pass here and still hand undefined to deliveredOn below.
    const isExpected = tellsExpectedDay(
      order,
      this.rules,
      this.features.ShowAndCalculateExpectedDeliveryTime,
    );
    const expected = isDateSet(estimatedDeliveryDate) ? estimatedDeliveryDate.value : undefined;
    return (
      isExpected && { title: titleOf('estimated-delivery-title'), value: this.dates.deliveredOn(expected) }
    );
  }

  private distributorsPhone(): Fact {
    // A missing number, or one of mere spaces, becomes the empty string, and shown then leaves the
    // fact out.
    const phone = String(this.settings()?.distributorPhoneNumber ?? '').trim();
    return { title: `${text}contact-distributor`, value: phone, isPhone: true };
  }

  /** The customer's wish, as long as the distributor has promised no day. */
  private wishedDay(order: Order): Fact | false {
    const isWaiting = isOneOf(order.status, OrderStatus.SentToDistributor, OrderStatus.Received);
    const isShown = this.isSwitchedOn('showPreferredDeliveryDate') && !order.isBonusPointsOrder;
    const { ShowAndCalculateExpectedDeliveryTime } = this.features;
    // The feature changes only the title; whether the wish appears depends on the setting, the
    // status, the promise, and on the order not being one for bonus points.
    return (
      isShown &&
      isWaiting &&
      isWithoutPromise(order, this.rules) && {
        title:
          text + (ShowAndCalculateExpectedDeliveryTime ? 'desired-delivery-date' : 'preferred-date-title'),
        value: this.dates.deliveredOn(order.preferredDeliveryDate?.value),
      }
    );
  }

  private actualDay({ deliveredDate, status }: Order): Fact | false {
    const isShown = this.isSwitchedOn('showDeliveriedDateInOrderDetail') && status === OrderStatus.Delivered;
    return (
      isShown &&
      isDateSet(deliveredDate) && {
        title: `${text}actual-delivery-date`,
        value: this.dates.placedOn(deliveredDate.value),
      }
    );
  }

  /** Large customers get a week first, then the days that the shipments are planned for. */
  private plannedDelivery(order: Order): (Fact | false)[] {
    const { deliveries = [], estimatedDeliveryDate, preferredDeliveryDate, status } = order;
    const [first] = deliveries;
    const last = status === OrderStatus.Received ? first : deliveries.at(-1);
    // The first source that has a date wins. If the first shipment starts on the 4th and the
    // expected day is the 6th, the week is that of the 4th; without a planned start it is that of
    // the 6th, and the wish counts only if no expected day is set.
    const week =
      first?.plannedShipmentStart ??
      (isDateSet(estimatedDeliveryDate) ? estimatedDeliveryDate : preferredDeliveryDate)?.value;
    // These statuses open both the planned day and the outer number below; in the others, neither
    // is told.
    const isUnderWay = isOneOf(
      status,
      OrderStatus.OnTheWay,
      OrderStatus.Confirmed,
      OrderStatus.ConfirmedDelivery,
    );
    return [
      status !== OrderStatus.Cancelled && {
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

  /**
   * The depot's name needs two things: a depot with the order's storeId, and an offline order or
   * the setting. If either fails, fulfillmentCenterName stands in. An online order with the
   * setting off thus shows fulfillmentCenterName even when its depot is found.
   */
  private distributorOf({ fulfillmentCenterName, isOfflineOrder, storeId }: Order): string | undefined {
    const store = this.depots().find((depot) => depot.storeId === storeId)?.storeName;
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
    // A setting that is absent counts as switched off.
    return Boolean(this.appSettings()[name]);
  }
}

/**
 * This and placeOf are constants below the class. That works because they are called only from
 * methods, which run after the module has been evaluated.
 */
const isOneOf = (status: OrderStatus, ...wanted: OrderStatus[]): boolean => wanted.includes(status);

const placeOf = ({ deliveryAddress }: Shipment): string => {
  return withCommas([deliveryAddress?.firstName, writeAddress(deliveryAddress)]);
};
