/*
 * Turns the cart, the settings, the contact's outlet, the delivery day and the simulated order
 * into one list of facts for the fact list to render. The store values arrive through one combined
 * selector, the rest through injected services, and a computed signal puts the list together again
 * whenever a signal it has read changes. Helper methods supply single entries, and return false
 * where an entry does not apply. Whether pick-up is offered comes in from the parent and changes
 * both the day and the place.
 */
import { Component, computed, inject, input } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { DeliveryMethod } from '#app/api/orders/types';
import { isMassOrder, selectCartItems, selectCartShipmentAddresses } from '#app/cart/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { writeAddress } from '#app/core/language/names-and-places';
import { selectSettingsData, selectStoreSettings, selectSupport } from '#app/core/settings/selectors';
import { depotName, openingHours, selectWarehouses } from '#app/depots/index';
import { OrderDates } from '#app/order-history/index';
import { type Fact, FactList, type PossibleFact } from '#app/ui/fact-list/fact-list';
import { OrderSimulation } from '../placing/order-simulation';
import { OrderRemarks } from '../remarks/order-remarks';
import { DeliveryDay } from './delivery-day';

/**
 * Bundles the values so that the methods below read one signal. The default covers settings that
 * are undefined, so reading a field of them gives undefined instead of throwing.
 */
const selectDelivery = createSelector(
  selectCartItems,
  selectCartShipmentAddresses,
  selectContactOutlet,
  selectStoreSettings,
  selectSupport,
  selectWarehouses,
  (lines, addresses, outlet, settings = {}, support, warehouses) => ({
    lines,
    addresses,
    outlet,
    settings,
    support,
    warehouses,
  }),
);

/** When, where and from whom the order comes. */
@Component({
  selector: 'kav-delivery',
  imports: [FactList],
  template: `<kav-fact-list [facts]="facts()" />`,
})
export class Delivery {
  private readonly day = inject(DeliveryDay);
  private readonly features = inject(FeaturesService);
  /**
   * Read once when the component is created, as a plain value and not a signal. It decides between
   * the distributor entry and the three entries taken from the simulation, so the two kinds do not
   * appear together.
   */
  private readonly namesPlant = injectCountryRules().namesPlant;
  private readonly orderDates = inject(OrderDates);
  private readonly remarks = inject(OrderRemarks).shown;
  private readonly simulation = inject(OrderSimulation);
  private readonly delivery = inject(Store).selectSignal(selectDelivery);
  private readonly appSettings = inject(Store).selectSignal(selectSettingsData);
  private readonly namesStores = computed(
    () => this.appSettings().showDistributorNameOnMultiSupplierSections,
  );
  /**
   * A signal that holds a function, hence the double call nameOf()(depot) further down.
   */
  private readonly nameOf = depotName();

  readonly customerPickUpEnabled = input(false);

  /**
   * An entry whose condition fails stays in the array as a falsy value, which PossibleFact allows,
   * so the positions of the others are fixed. The two entries for the representative exclude each
   * other: with showSalesRepresentative on, name and phone come together, and the feature for the
   * phone alone adds nothing, so the number is not listed twice.
   */
  protected readonly facts = computed<PossibleFact[]>(() => {
    const { settings, outlet, support } = this.delivery();
    const message = settings.pagesInformationMessages?.deliveryDateMessage;
    return [
      this.estimatedDay(),
      this.place(),
      !this.features.StoreIsRequiredForOutlet &&
        !this.namesPlant && {
          icon: 'supplier',
          title: this.namesStores() ? 'shared.delivery.distributor-title' : 'shared.delivery.warehouse-name',
          lines: this.distributors(),
        },
      this.namesPlant && this.simulated('supplier', 'shared.delivery.delivery-plant', 'plant'),
      this.namesPlant && this.simulated('truck', 'shared.delivery.delivery-method', 'deliveryMethod'),
      this.namesPlant && this.simulated('check-cash-order', 'shared.delivery.payment-method', 'paymentTerms'),
      settings.isTodayDelivery &&
        message && { icon: 'calendar', title: 'shared.delivery.today-delivery', lines: [message] },
      support.showSalesRepresentative && {
        icon: 'profile',
        title: 'shared.delivery.sales-representative-name',
        lines: [outlet?.ruvRepresentativeName],
        phone: outlet?.ruvRepresentativePhoneNumber,
      },
      this.features.ShowSalesRepPhoneNumber &&
        !support.showSalesRepresentative && {
          icon: 'phone',
          title: 'checkout.representative-phone',
          lines: [],
          phone: outlet?.ruvRepresentativePhoneNumber,
        },
    ];
  });

  /** Orders from an uploaded file have a day each. Where pick-up is offered, both choices name the day. */
  private estimatedDay(): Fact | false {
    // A simulated day counts only once it exists. With the feature off and estimated() still null,
    // the entry is left out; with the feature on, it passes this test even without a day, and
    // deliveredOn gets undefined to word.
    const isWorkedOut = this.day.comesFromSimulation() && this.day.estimated() !== null;
    const isTold = this.features.EstimatedDeliveryDate || isWorkedOut;
    if (!isTold || this.orderDates.hidesExpectedDay()) return false;
    if (this.customerPickUpEnabled() || isMassOrder(this.delivery().lines)) return false;
    return {
      icon: 'calendar',
      title: 'shared.delivery.estimated-date-title',
      lines: [this.orderDates.deliveredOn(this.day.estimated() ?? undefined)],
    };
  }

  /**
   * Pick-up names the depot with its address and opening hours, and needs both the offer and the
   * choice. A method left in the remarks has no effect here while pick-up is not offered.
   */
  private place(): Fact {
    const { settings, outlet, addresses } = this.delivery();
    const hasChoice = this.customerPickUpEnabled();
    if (hasChoice && this.remarks().shipmentMethodCode === DeliveryMethod.CustomerPickUp) {
      const { depot } = addresses;
      return {
        icon: 'address',
        title: 'cart.thank-you-page.pickup-location',
        lines: [depot?.firstName, writeAddress(depot), ...openingHours(this.day.depot()?.operatingHours)],
      };
    }
    // Whoever has the choice reads where each way leads, and the cart knows it.
    const chosen = hasChoice && writeAddress(addresses.outlet);
    // Without a choice, chosen is false and the first address of the contact's outlet is used.
    // With one, the cart's delivery address wins, and the outlet's address steps in only if the
    // written text is empty.
    const address = chosen || writeAddress(outlet?.addresses?.[0]);
    // The setting hides the address only where there is no choice: with hideAddressOnCheckoutPage
    // on and pick-up offered, the address stays. The outlet's name is listed either way.
    const isHidden = settings.hideAddressOnCheckoutPage && !hasChoice;
    return {
      icon: 'address',
      title: 'shared.delivery.address-title',
      lines: [outlet?.name, isHidden ? undefined : address],
    };
  }

  /** What the simulation of the order has said. */
  private simulated(
    icon: string,
    title: string,
    field: 'plant' | 'deliveryMethod' | 'paymentTerms',
  ): Fact | false {
    // The result is read only when the setting is on. Boolean() turns a missing setting into
    // false, which the return type demands.
    const isShown = this.delivery().settings.showDeliveryInformationFromOrderSimulationAPI;
    return Boolean(isShown) && { icon, title, lines: [this.simulation.result()[field]] };
  }

  /**
   * Without the split by supplier, one depot delivers everything, and its name is the only line,
   * or undefined while no depot is known. With the split, the names come from the selected cart
   * lines.
   */
  private distributors(): (string | undefined)[] {
    const depot = this.day.depot();
    if (!this.features.SplitOrdersBySuppliersWhenCheckout) return [depot ? this.nameOf()(depot) : undefined];
    const { lines, warehouses } = this.delivery();
    const names = lines
      .filter(({ isSelected }) => isSelected)
      .map(({ storeId, supplierName }) =>
        this.namesStores() ? warehouses.find((one) => one.storeId === storeId)?.storeName : supplierName,
      );
    // The set drops repeated names and keeps the order of first appearance: selected lines from
    // North, South and North again give North, South. Lines without a name leave a single
    // undefined.
    return [...new Set(names)];
  }
}
