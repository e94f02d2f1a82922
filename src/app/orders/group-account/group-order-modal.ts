/*
 * Shows the details of one order in a modal: its facts, its number of lines and, where the
 * settings ask for it, the delivered quantities. Everything is computed from the order input and
 * from one selection of the store that joins the app settings with the store settings. The facts
 * are built as one list in which an entry that does not apply is falsy, so conditions stand beside
 * the entries they decide on.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { countLines } from '#app/cart/index';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { OrderReasons, OrderTotals } from '#app/order-details/index';
import {
  hasDeliveredQuantities,
  isDateSet,
  OrderAmount,
  OrderDates,
  OrderStatusBadge,
} from '#app/order-history/index';
import { ProductList } from '#app/products/index';
import { type Fact, FactList, type PossibleFact } from '#app/ui/fact-list/fact-list';

/**
 * The store settings may be undefined, and the default then gives an empty object, so that readers
 * of settings need no check of their own.
 */
const selectShown = createSelector(selectSettingsData, selectStoreSettings, (appSettings, settings = {}) => ({
  appSettings,
  settings,
}));

/** An order of another outlet of the same contact. What can be done with it, and its papers, are on its own page. */
@Component({
  selector: 'kav-group-order-modal',
  imports: [FactList, OrderReasons, OrderStatusBadge, OrderTotals, ProductList, RouterLink, TranslatePipe],
  templateUrl: './group-order-modal.html',
  styles: `
    .state {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-2) var(--space-4);
    }
    /* It leads to a dialog that has its next step at the other side. */
    footer a {
      flex: none;
      inline-size: min(50% - var(--space-1), 13rem);
      margin-inline-end: auto;
    }
  `,
})
export class GroupOrderModal {
  protected readonly amount = inject(OrderAmount);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly dates = inject(OrderDates);
  private readonly features = inject(FeaturesService);
  private readonly shown = inject(Store).selectSignal(selectShown);

  readonly order = input.required<Order>();

  protected readonly count = computed(() => countLines(this.order().items, this.shown().settings));
  /**
   * The setting alone is not enough: an order without delivered quantities does not show them
   * either.
   */
  protected readonly showsDelivered = computed(
    () =>
      Boolean(
        this.shown().appSettings.isShowDeliveredQuantityColumnInOrderDetailUnderGroupAccountOrdersTab,
      ) && hasDeliveredQuantities(this.order()),
  );

  protected readonly facts = computed((): PossibleFact[] => {
    const order = this.order();
    const { showOrderCreatorName, showDeliveriedDateInOrderDetail } = this.shown().appSettings;
    const { SelectDeliveryDate, EstimatedDeliveryDate } = this.features;
    const { deliveryDate, preferredDeliveryDate, estimatedDeliveryDate, deliveredDate } = order;
    // An offline order names the store that took it, whatever the settings say. Another order
    // names its creator only if showOrderCreatorName is on. If neither gives a name, the value is
    // falsy and the entry below drops out.
    const orderedBy = order.isOfflineOrder
      ? order.offlineStoreName
      : showOrderCreatorName && order.customerFullName;
    // Expects a date that is set. The optional dates are therefore tested with isDateSet first,
    // and only then is their value passed on.
    const day = (title: string, date: string): Fact => ({
      icon: 'calendar',
      title: `shared.modals.group-account-order-modal.${title}`,
      lines: [this.dateFormats.dateFormat(date)],
    });
    // The order of the entries is the order of the facts. A set deliveryDate rules out the
    // preferred and the estimated date. With SelectDeliveryDate on, an order with only a preferred
    // date shows that one, and once deliveryDate is set as well, the requested delivery takes its
    // place. The actual date needs the setting, the status Delivered and a date that is set. It
    // takes its icon and title from day, but its lines come after the spread and so replace the
    // ones written there.
    return [
      {
        icon: 'customer-portal',
        title: 'shared.delivery.outlet-name',
        lines: [order.outletName, order.outletAddress],
        phone: order.customerPhone,
      },
      orderedBy && { icon: 'profile', title: 'shared.modals.order.ordered-by', lines: [orderedBy] },
      day('date-received', order.createdDate),
      SelectDeliveryDate &&
        isDateSet(preferredDeliveryDate) &&
        !isDateSet(deliveryDate) &&
        day('preferred-delivery-date', preferredDeliveryDate.value),
      SelectDeliveryDate && isDateSet(deliveryDate) && day('requested-delivery', deliveryDate.value),
      EstimatedDeliveryDate &&
        isDateSet(estimatedDeliveryDate) &&
        !isDateSet(deliveryDate) &&
        day('estimated-delivery-date', estimatedDeliveryDate.value),
      showDeliveriedDateInOrderDetail &&
        order.status === OrderStatus.Delivered &&
        isDateSet(deliveredDate) && {
          ...day('actual-delivery-date', deliveredDate.value),
          lines: [this.dates.placedOn(deliveredDate.value)],
        },
      order.purchaseOrderNumber && {
        icon: 'orders',
        title: 'distributor.distributor-order-modal.po-number',
        lines: [order.purchaseOrderNumber],
      },
      order.comment && {
        icon: 'edit',
        title: 'distributor.distributor-order-modal.remarks',
        lines: [order.comment],
      },
    ];
  });
}
