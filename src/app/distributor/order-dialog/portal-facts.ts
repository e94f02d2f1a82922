/*
 * Gathers what there is to tell of an order into one list, in the order in which it is to be
 * shown. Settings, features and the user type decide which facts apply, while the caller brings
 * the order, the way it was opened and the agreed day. A fact that does not apply keeps its place
 * as null, false or undefined, so whoever takes the list has to skip those. Nothing is stored
 * between calls.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { toLocalIsoString } from '#app/core/dates/month-range-helpers';
import { FeaturesService } from '#app/core/features/features-service';
import { writeAddress } from '#app/core/language/names-and-places';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { getPickup, isDateSet, OrderDates } from '#app/order-history/index';
import type { Fact, PossibleFact } from '#app/ui/fact-list/fact-list';
import { PaymentFact } from './payment-fact';
import type { PortalOrder } from './portal-order';

const text = 'distributor.distributor-order-modal.';

/** The yard and the town too, where the order says so. Nobody drives to the outlet's street for one that is fetched. */
function addressOf(order: Order): string | undefined {
  // An order to be fetched, or one without a delivery address, ends up with the empty object.
  // Without line1 the outlet's address is taken, even if a town is known: { city: 'Port' } alone
  // is not written.
  const { line1, line2, city } = (!getPickup(order) && order.shipments?.[0]?.deliveryAddress) || {};
  return line1 ? writeAddress({ line1, line2, city }) : order.outletAddress;
}

/** Whether an order is paid, where it goes, and when. */
@Service()
export class PortalFacts {
  private readonly dates = inject(OrderDates);
  private readonly features = inject(FeaturesService);
  private readonly payment = inject(PaymentFact);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);

  /** A new order goes out on the agreed day. */
  of(order: Order, opened: PortalOrder, agreed: Date | null): PossibleFact[] {
    const settings = this.settings();
    // Cancelled orders look like new ones, wherever they are listed.
    const isAsNew = opened.useNewOrders || order.status === OrderStatus.Cancelled;
    // For an order that counts as new, the actual delivery and the invoice stay out, even if it
    // has an invoice already. In distributor mode the three days of delivery() are dropped
    // together.
    return [
      this.payment.of(order),
      {
        icon: 'customer-portal',
        title: 'distributor.order-dialog.outlet',
        lines: [order.outletName, addressOf(order)],
        phone: order.customerPhone,
      },
      this.pickup(order),
      this.day('date-received', this.dates.placedOn(order.createdDate)),
      ...(opened.isOpcoDistributorMode ? [] : this.delivery(order, isAsNew, agreed)),
      !isAsNew && this.actualDelivery(order),
      settings?.allowFilteringOrdersByFulfillmentCentersOnDistributorPortal && {
        icon: 'supplier',
        title: `${text}fulfillment-center-name`,
        lines: [order.fulfillmentCenterName],
      },
      !isAsNew &&
        order.hasInvoice && {
          icon: 'orders',
          title: `${text}invoice-number`,
          lines: [order.invoiceNumber],
        },
    ];
  }

  private pickup(order: Order): PossibleFact {
    const pickup = this.features.EnableCustomerPickup && getPickup(order);
    if (!pickup) return null;
    // The name of the depot stands in firstName. Only null or undefined gives way to the
    // fulfillment center, an empty name does not.
    const { firstName, line1, line2, city } = pickup.deliveryAddress ?? {};
    return {
      icon: 'pickup_order',
      title: 'shared.order-list.pickup-title',
      lines: [firstName ?? order.fulfillmentCenterName, writeAddress({ line1, line2, city })],
    };
  }

  private delivery(order: Order, isAsNew: boolean, agreed: Date | null): PossibleFact[] {
    const { deliveryDate, estimatedDeliveryDate, preferredDeliveryDate } = order;
    const { EstimatedDeliveryDate, SelectDeliveryDate, ShowAndCalculateExpectedDeliveryTime } = this.features;
    // Estimated and preferred days are plans, which a set delivery date makes pointless. An agreed
    // day does not count as one here: it is no part of the order, so the plans stay visible beside
    // it.
    const isPlanned = !isDateSet(deliveryDate) && isAsNew && !ShowAndCalculateExpectedDeliveryTime;
    const isNew = order.status === OrderStatus.NewOrder;
    // Goes by the status and not by isAsNew: a cancelled order counts as new too, but must keep
    // its own date.
    const value = isNew && agreed ? toLocalIsoString(agreed) : deliveryDate?.value;
    const asksForDay = this.settings()?.distributorPortalSelectDeliveryDate;
    // Whoever chooses the day has to know which one the customer was told.
    const told = asksForDay ? this.dates.expectedDay(order) : undefined;
    // With the feature on, only the order's own estimate counts. If that is not set, there is no
    // falling back on the day that the customer was told.
    const expected = EstimatedDeliveryDate ? estimatedDeliveryDate : told;
    return [
      this.showsDelivery(order) && this.day('delivery-date', this.dates.deliveredOn(value)),
      isPlanned &&
        isDateSet(expected) &&
        this.day('estimated-delivery-date', this.dates.deliveredOn(expected.value)),
      isPlanned &&
        SelectDeliveryDate &&
        isDateSet(preferredDeliveryDate) &&
        this.day('preferred-delivery-date', this.dates.deliveredOn(preferredDeliveryDate.value)),
    ];
  }

  /**
   * A new order shows its day, even without a date, unless the setting has somebody choose it. Any
   * other order needs a date that is set, and a cancelled one shows none.
   */
  private showsDelivery({ deliveryDate, status }: Order): boolean {
    const {
      distributorPortalOrderStatusesForDisplayingDeliveryDate: statuses = [],
      distributorPortalSelectDeliveryDate: asksForDay,
    } = this.settings() ?? {};
    const isNew = status === OrderStatus.NewOrder;
    const isDistributor = this.userType() === UserType.Distributor;
    // A distributor who does not manage orders himself is not shown the day while the setting has
    // others choose it, whatever the status.
    const leavesItToOthers =
      isDistributor && asksForDay && !this.features.ManageOrdersOnDistributorPortalByDistributor;
    // Only one entry of the list matters here. If it holds Delivered, the day stays hidden until
    // the order is delivered: a confirmed order with a date shows none. The empty default hides
    // nothing.
    const waitsForDelivery = statuses.includes(OrderStatus.Delivered) && status !== OrderStatus.Delivered;
    return (
      status !== OrderStatus.Cancelled &&
      (isNew ? !asksForDay : isDateSet(deliveryDate)) &&
      !leavesItToOthers &&
      !waitsForDelivery
    );
  }

  private actualDelivery({ deliveredDate, status }: Order): PossibleFact {
    const isShown = this.appSettings().showDeliveriedDateInOrderDetail;
    return (
      isShown &&
      status === OrderStatus.Delivered &&
      isDateSet(deliveredDate) &&
      this.day('actual-delivery-date', this.dates.placedOn(deliveredDate.value))
    );
  }

  /**
   * Takes the end of a translation key: 'date-received' becomes
   * 'distributor.distributor-order-modal.date-received'.
   */
  private day(title: string, date: string): Fact {
    return { icon: 'calendar', title: text + title, lines: [date] };
  }
}
