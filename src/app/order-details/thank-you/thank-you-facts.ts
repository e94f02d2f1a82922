/*
 * Turns an order into the titled facts that a thank-you page lists. A mass order gets a fixed
 * list, while the method named of starts with the days and the place and asks settings, features
 * and country rules about each fact. User, settings, support data and depots come in as one signal
 * that is read on each call, so a computed calling in here follows their changes. Facts that are
 * turned off stay in the array as falsy values, which PossibleFact allows.
 */
import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { readDay } from '#app/core/dates/date-reading';
import { FeaturesService } from '#app/core/features/features-service';
import { writeAddress } from '#app/core/language/names-and-places';
import { selectSettingsData, selectStoreSettings, selectSupport } from '#app/core/settings/selectors';
import { openingHours, selectWarehouses } from '#app/depots/index';
import { getPickup, isAccepted, isDateSet, OrderDates, outletOf } from '#app/order-history/index';
import type { Fact, PossibleFact } from '#app/ui/fact-list/fact-list';

/**
 * Undefined store settings become an empty object. Its hide flags are all unset, so the facts
 * behind them are shown until the settings say otherwise.
 */
const selectSurroundings = createSelector(
  selectAuthUser,
  selectSettingsData,
  selectStoreSettings,
  selectSupport,
  selectWarehouses,
  (user, { showDistributorNameOnMultiSupplierSections: showsStore }, settings = {}, support, depots) => ({
    user,
    showsStore,
    settings,
    support,
    depots,
  }),
);

/** What a thank-you page tells of an order, as far as the distributor wants it told. */
@Service()
export class ThankYouFacts {
  private readonly namesPlant = injectCountryRules().namesPlant;
  private readonly dates = inject(OrderDates);
  private readonly features = inject(FeaturesService);
  private readonly surroundings = inject(Store).selectSignal(selectSurroundings);

  /**
   * No setting is asked here, so the same six titles come out for each order. The preferred day is
   * told as a week, and if it is not set the filter leaves that fact without lines.
   */
  ofMassOrder(order: Order): PossibleFact[] {
    return [
      {
        icon: 'orders',
        title: 'distributor.distributor-order-modal.po-number',
        lines: [order.purchaseOrderNumber],
      },
      {
        icon: 'calendar',
        title: 'shared.delivery.prefered-date-title',
        lines: [order.preferredDeliveryDate].filter(isDateSet).map((week) => this.dates.weekOf(week)),
      },
      { icon: 'customer-portal', title: 'shared.delivery.outlet-name', lines: [order.outletName] },
      { icon: 'address', title: 'shared.delivery.address-title', lines: [this.outletAddress(order)] },
      { icon: 'supplier', title: 'shared.delivery.warehouse-name', lines: [order.fulfillmentCenterName] },
      { icon: 'orders', title: 'shared.delivery.order-number-title', lines: [order.number] },
    ];
  }

  /**
   * The first argument speaks for its whole group, for instance with its comment, while placed
   * supplies the numbers and distributors: CO1 and CO2 in one delivery give a number fact of two
   * lines.
   */
  of(order: Order, placed: readonly Order[]): PossibleFact[] {
    const { settings, support, user } = this.surroundings();
    const { features } = this;
    const message = settings.pagesInformationMessages?.deliveryDateMessage;
    const outlet = outletOf(order, user);
    // The flags named hide, and namesPlant, drop a fact when they are set, so an absent one shows
    // it. The other flags have to be set to add theirs.
    return [
      ...this.days(order),
      !settings.hideAddressOnThankYouPage && this.place(order),
      !settings.hideOutletNameOnThankYouPage && {
        icon: 'customer-portal',
        title: 'shared.delivery.outlet-name',
        lines: [order.outletName],
      },
      !settings.hideDistributorNameOnThankYouPage &&
        !this.namesPlant && {
          icon: 'supplier',
          title: 'shared.delivery.warehouse-name',
          lines: this.distributors(placed),
        },
      settings.isTodayDelivery && {
        icon: 'calendar',
        title: 'shared.delivery.today-delivery',
        lines: [message],
      },
      !settings.hideCustomerOrderNumberOnThankYouPage && {
        icon: 'orders',
        title: 'shared.delivery.order-number-title',
        lines: placed.map(({ number }) => number),
      },
      !settings.hideCommentOnThankYouPage && {
        icon: 'edit',
        title: 'distributor.distributor-order-modal.remarks',
        lines: [order.comment],
      },
      features.ShowReceiverPhoneNumberAtCheckOutPage && {
        icon: 'phone',
        title: 'distributor.distributor-order-modal.receiver-phone-number',
        lines: [order.receiverPhoneNumber],
      },
      features.ShowSalesRepPhoneNumber && {
        icon: 'phone',
        title: 'distributor.distributor-order-modal.sales-reps-phone-number',
        lines: [order.salesRepresentativePhoneNumber],
      },
      !settings.hidePurchaseOrderNumberOnThankYouPage && {
        icon: 'orders',
        title: 'distributor.distributor-order-modal.po-number',
        lines: [order.purchaseOrderNumber],
      },
      support.showSalesRepresentative && {
        icon: 'profile',
        title: 'shared.delivery.sales-representative-name',
        lines: [outlet?.ruvRepresentativeName],
        phone: outlet?.ruvRepresentativePhoneNumber,
      },
    ];
  }

  /**
   * Stops at the first date that holds: the delivered day, then the delivery day of an accepted
   * order. Failing both, the estimated and the preferred day can appear together.
   */
  private days(order: Order): PossibleFact[] {
    const { settings } = this.surroundings();
    const { EstimatedDeliveryDate, SelectDeliveryDate, ShowAndCalculateExpectedDeliveryTime } = this.features;
    const { estimatedDeliveryDate: estimated, preferredDeliveryDate: preferred } = order;
    // Pickup changes titles here, not which day is told.
    const isPickup = this.features.EnableCustomerPickup && getPickup(order);
    // Who pays an older order has it already.
    if (isDateSet(order.deliveredDate)) {
      const title = 'shared.modals.order.actual-delivery-date';
      return [{ icon: 'calendar', title, lines: [this.dates.deliveredOn(order.deliveredDate.value)] }];
    }
    // The distributor need not have agreed to the day that was asked for.
    if (isAccepted(order) && isDateSet(order.deliveryDate)) {
      const title = `shared.modals.order.${isPickup ? 'date-of-pickup' : 'delivery-date-title'}`;
      return [{ icon: 'calendar', title, lines: [this.dates.deliveredOn(order.deliveryDate.value)] }];
    }
    // No estimate is not the same as one that is over: without any the fact stays and deliveredOn
    // gets undefined, while an estimate that is over drops the fact.
    const expected = isDateSet(estimated) ? readDay(estimated.value) : null;
    return [
      EstimatedDeliveryDate &&
        !(expected && this.dates.isOver(expected)) &&
        !ShowAndCalculateExpectedDeliveryTime &&
        !settings.hideEstimatedDeliveryDateOnThankYouPage &&
        !settings.isTodayDelivery && {
          icon: 'calendar',
          title: isPickup ? 'shared.modals.order.date-of-pickup' : 'shared.delivery.estimated-date-title',
          lines: [this.dates.deliveredOn(expected ?? undefined)],
        },
      SelectDeliveryDate &&
        !settings.hidePreferredDeliveryDateOnThankYouPage &&
        isDateSet(preferred) && {
          icon: 'calendar',
          title: 'shared.delivery.prefered-date-title',
          lines: [this.dates.deliveredOn(preferred.value)],
        },
    ];
  }

  /**
   * A pickup counts only while EnableCustomerPickup is on; otherwise the address of the outlet is
   * told.
   */
  private place(order: Order): Fact {
    const pickup = this.features.EnableCustomerPickup && getPickup(order);
    if (!pickup) {
      return { icon: 'address', title: 'shared.delivery.address-title', lines: [this.outletAddress(order)] };
    }
    const { deliveryAddress: address } = pickup;
    // If no depot has this id, openingHours gets undefined, and the lines for name and address
    // stay.
    const depot = this.surroundings().depots.find(({ id }) => id === order.fulfillmentCenterId);
    return {
      icon: 'pickup_address',
      title: 'cart.thank-you-page.pickup-location',
      lines: [address?.firstName, writeAddress(address), ...openingHours(depot?.operatingHours)],
    };
  }

  private outletAddress(order: Order): string {
    const { user } = this.surroundings();
    // Takes the first address. Without an outlet or addresses the empty array leaves address
    // undefined, so writeAddress gets three undefined parts and nothing throws here.
    const [address] = outletOf(order, user, user?.outlet)?.addresses ?? [];
    return writeAddress({ line1: address?.line1, line2: address?.line2, city: address?.city });
  }

  private distributors(placed: readonly Order[]): (string | undefined)[] {
    const { depots, showsStore } = this.surroundings();
    // The store name needs the setting, a depot with the same storeId and a name that is not
    // empty. If one of these fails, the name on the order itself is used.
    const nameOf = ({ storeId, fulfillmentCenterName }: Order) =>
      (showsStore && depots.find((depot) => depot.storeId === storeId)?.storeName) || fulfillmentCenterName;
    // Orders from North, South and North give two lines, North and South.
    return [...new Set(placed.map(nameOf))];
  }
}
