/*
 * Lists a distributor's orders and narrows them by filters, a depot or a search text.
 * DistributorOrders holds the loaded list and its criteria, TickedOrders the ticks; both are
 * provided here, so they live as long as the page. The rows, their count and the boxes are derived
 * from these two and from the text. New criteria go through TickedOrders and not straight to
 * DistributorOrders, since that step also settles which ticks outlive the new list. Two effects
 * pass on how many ticks are hidden and what is searched for.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { DistributorOrderSearchCriteria } from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { searchFor } from '#app/core/text/string-helpers';
import { BasePage, DistributorOrdersService, PageContent } from '#app/layout/index';
import {
  FilterReport,
  isDateSet,
  isUsual,
  OrderDates,
  OrderDelivered,
  OrderFilters,
  OrdersBar,
} from '#app/order-history/index';
import { injectOnlyLooks } from '#app/products/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { Icon } from '#app/ui/icon/icon';
import { InputComponent } from '#app/ui/input/input';
import { keepClientFresh } from '#app/ui/keep-fresh';
import { ListEnd } from '#app/ui/paged-list/list-end';
import { ListSearch } from '#app/ui/paged-list/list-search';
import { PortalOrderList } from '../order-list/portal-order-list';
import { DistributorChoices } from './distributor-choices';
import { DistributorOrders } from './distributor-orders';
import { searchForDay } from './day-search';
import { openNamedOrder } from './named-order';
import { PortalExports } from './portal-exports';
import { TickedOrders } from './ticked-orders';
import { DepotFilter } from './depot-filter';

/** New, pending, confirmed, dispatched or completed orders of a distributor, as the route says. */
@Component({
  selector: 'app-distributor-orders-page',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    DepotFilter,
    EmptyState,
    Icon,
    InputComponent,
    ListEnd,
    OrderDelivered,
    OrderFilters,
    OrdersBar,
    PageContent,
    PortalOrderList,
    ReactiveFormsModule,
    RouterLink,
    TranslatePipe,
  ],
  providers: [DistributorChoices, DistributorOrders, TickedOrders],
  templateUrl: './orders-page.html',
})
export class DistributorOrdersPage {
  private readonly bulk = inject(DistributorOrdersService);
  private readonly dates = inject(OrderDates);
  private readonly distributorChoices = inject(DistributorChoices);
  private readonly filterReport = inject(FilterReport);
  private readonly onlyLooks = injectOnlyLooks();
  protected readonly exports = inject(PortalExports);
  protected readonly orders = inject(DistributorOrders);
  protected readonly settings = inject(Store).selectSignal(selectStoreSettings);
  protected readonly ticked = inject(TickedOrders);

  protected readonly choices = this.distributorChoices.choices;
  /** The server looks for a part of a number or of an outlet's name. */
  protected readonly search = new ListSearch();

  /**
   * Without a text this is the list's own array, not a copy. TickedOrders.tickAll compares what it
   * gets with that array by identity, to tell the whole list from the result of a search.
   */
  protected readonly rows = computed(() => {
    const text = this.search.text();
    const rows = this.orders.list.rows();
    if (!text) return rows;
    const isFound = searchFor(text);
    const isElsewhere = this.orders.criteria().isExternalOrders;
    const isDay = searchForDay(text);
    // Only the first date that is set counts, in this order. An order with a delivery date is
    // therefore not found by the day that its customer preferred.
    const isFoundByDay = (order: Order) => {
      const { deliveryDate, preferredDeliveryDate } = order;
      const day = [deliveryDate, preferredDeliveryDate, this.dates.expectedDay(order)].find(isDateSet);
      return day !== undefined && isDay(this.dates.listed(day.value));
    };
    return rows.filter(
      (order) => isFound(order.number) || (!isElsewhere && isFound(order.outletName)) || isFoundByDay(order),
    );
  });
  /** Nobody reads that there is none as long as the search goes on. */
  protected readonly count = computed(() => {
    // With a text, three matches give 3 at once. No match gives null while pages are still to
    // come, and 0 only when the list is whole.
    const { isWhole, total } = this.orders.list;
    if (!this.search.text()) return total();
    return this.rows().length || (isWhole() ? 0 : null);
  });
  /** What somebody searches for, where it may be the end of a number. */
  protected readonly wanted = computed(() => /^\D*\d{3,}$/.exec(this.search.text())?.[0]);
  /** Ids of the ticked orders, where something can be done with several. */
  protected readonly boxes = computed(() => {
    // Null where there is no bulk action, and an empty set where there is one but nothing is
    // ticked yet. Only dispatching is barred for those who just look and for external orders;
    // another action keeps its boxes.
    const action = this.bulk.bulkAction();
    const isBarred = this.onlyLooks() || this.orders.criteria().isExternalOrders;
    return action && !(action === 'dispatch' && isBarred) ? this.ticked.ids() : null;
  });
  /** The depot has a field of its own, which no filter resets. */
  protected readonly defaults = computed(() => ({
    ...this.orders.first,
    fulfillmentCenterIds: this.orders.criteria().fulfillmentCenterIds,
  }));
  /**
   * A chosen depot narrows the list by itself. The defaults above take over the current depot, so
   * a comparison with them would not show it.
   */
  protected readonly isNarrowed = computed(
    () =>
      this.orders.criteria().fulfillmentCenterIds !== null ||
      !isUsual(this.choices(), this.orders.criteria(), this.orders.first),
  );

  constructor() {
    this.orders.restart();
    keepClientFresh(() => this.orders.isHeld() || this.isNarrowed() || this.search.text() !== '');
    openNamedOrder(this.orders, () => {
      // Has to come before the renewal: as long as the whole list counts as ticked,
      // TickedOrders.follow ticks whatever rows come in.
      this.ticked.keepToSeen();
      this.orders.renew();
    });
    effect(() => {
      // Ticks that the search hides still count for a bulk action, so their number is passed on.
      // With a, b and c ticked and only a and d shown, it is 2.
      const shown = new Set(this.rows().map(({ id }) => id));
      this.bulk.hiddenCount.set([...this.ticked.ids()].filter((id) => !shown.has(id)).length);
    });
    effect(() => {
      // The text is the only signal that this effect follows. What the report reads besides, such
      // as the criteria, stays untracked, or each change of a filter would send the same text
      // again.
      const text = this.search.text();
      if (!text) return;
      untracked(() => {
        // The list goes on loading now, and what it finds out of sight is nobody's choice.
        this.ticked.keepToSeen();
        this.report(text);
      });
    });
  }

  protected filter(criteria: DistributorOrderSearchCriteria): void {
    // The text goes first, so that the effect above finds it empty and stays quiet. The report
    // comes last because it reads the criteria back from DistributorOrders.
    this.search.clear();
    this.ticked.search(criteria);
    this.report('');
  }

  protected chooseDepot(id: string | null): void {
    // Null and an empty id both become null, which isNarrowed takes as no depot. The other
    // criteria stay, but the search text is cleared as with any filter.
    this.filter({ ...this.orders.criteria(), fulfillmentCenterIds: id ? [id] : null });
  }

  private report(text: string): void {
    this.filterReport.send(this.orders.criteria(), text, this.distributorChoices.status());
  }
}
