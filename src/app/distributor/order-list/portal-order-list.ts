/*
 * Draws the orders it is given as rows, and reports presses and ticks to its parent without
 * changing an order itself. It remembers which order was opened last and where it stood. Once that
 * order is gone from the list and no dialog is open, an effect that runs after rendering moves the
 * keyboard focus to the row that took its place. The other methods work out what a row shows,
 * depending on the inputs, the store settings and the features.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { isFocusLost } from '#app/core/navigation/page-heading';
import { getPickup, isDateSet, OrderAmount, OrderDates, OrderStatusBadge } from '#app/order-history/index';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { Icon } from '#app/ui/icon/icon';
import { keepPlace } from '#app/ui/long-list/list-place';
import { ListPart, LongList, partsOf } from '#app/ui/long-list/long-list';
import { selectOpenModals } from '#app/ui/modals/store/index';
import { injectQuantities } from '#app/ui/pipes/quantity-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { opensRow } from '#app/ui/table/row-press';
import { SeenStatus } from './seen-status';

/** The orders of a portal, one below the other. A touch anywhere on a row but its box opens the order. */
@Component({
  selector: 'kav-portal-order-list',
  imports: [CheckboxComponent, Icon, ListPart, LongList, OrderStatusBadge, TranslatePipe],
  templateUrl: './portal-order-list.html',
  styleUrl: './portal-order-list.css',
})
export class PortalOrderList {
  private readonly amount = inject(OrderAmount);
  private readonly dates = inject(OrderDates);
  protected readonly opensRow = opensRow;
  private readonly features = inject(FeaturesService);
  protected readonly write = injectQuantities();
  protected readonly outletNames = inject(OutletNames);
  private readonly dialogs = inject(Store).selectSignal(selectOpenModals);
  protected readonly seenStatus = inject(SeenStatus);
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly settings = inject(Store).selectSignal(selectStoreSettings);

  readonly orders = input.required<readonly Order[]>();
  readonly isNarrowed = input(false);
  readonly isPointsCurrency = input(false);
  /** The list shows when the orders came, in place of when they go. */
  readonly isDistributorNewOrdersPage = input(false);
  /** Ids of the ticked orders, where several can be dealt with at once. */
  readonly ticked = input<ReadonlySet<string> | null>(null);
  readonly openModal = output<Order>();
  readonly selectOrderEvent = output<{ order: Order; isChecked: boolean }>();
  readonly selectAllOrdersEvent = output<boolean>();

  protected readonly parts = computed(() => partsOf(this.orders()));
  private readonly list = viewChild(LongList);
  protected readonly dateTitle = computed(
    () =>
      `distributor.distributor-order-list.${this.isDistributorNewOrdersPage() ? 'date-received' : 'delivery-date'}`,
  );
  /**
   * True for an empty list, as `every` is. Without a set of ticked orders it is false as soon as
   * there is one order.
   */
  protected readonly areAllTicked = computed(() => this.orders().every(({ id }) => this.ticked()?.has(id)));

  /** Where the last opened order stood. */
  private readonly opened = signal<{ id: string; place: number } | null>(null);

  constructor() {
    // The signals themselves are passed, since neither the orders nor the child list can be read
    // yet in the constructor.
    keepPlace(this.orders, this.list, this.isNarrowed);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Whoever works through the list by keyboard goes on with the next order when one has left it.
    afterRenderEffect(() => {
      const opened = this.opened();
      // Compared by id, because an answered step puts a new object in the place of the old one.
      const hasLeft = opened && !this.orders().some(({ id }) => id === opened.id);
      // While a dialog is open nothing is moved. Reading `dialogs` here makes the effect run again
      // when the last one closes.
      if (!hasLeft || this.dialogs().length) return;
      // Cleared before the focus is looked at, so that an order that has left leads to one attempt
      // at most.
      this.opened.set(null);
      if (!isFocusLost(document)) return;
      // `place` counts from 0, while the first order has row index 2. If the order at place 3 of
      // 10 leaves, min(3, 8) + 2 gives row 5, where the next order now stands. If the last one
      // leaves, min(9, 8) + 2 gives row 10, the new last order.
      const row = Math.min(opened.place, this.orders().length - 1) + 2;
      // A row that is not in the document is passed over, and the focus stays where it is.
      nativeElement.querySelector<HTMLElement>(`[aria-rowindex="${row}"] .outlet button`)?.focus();
    });
  }

  protected open(order: Order): void {
    // Noted before the parent hears of it, while the order is still listed. `indexOf` compares
    // objects, so the order has to be one of `orders()`.
    this.opened.set({ id: order.id, place: this.orders().indexOf(order) });
    this.openModal.emit(order);
  }

  protected isPickup(order: Order): boolean {
    return this.features.EnableCustomerPickup && getPickup(order) !== undefined;
  }

  protected dateOf({ createdDate, deliveryDate }: Order): string {
    if (this.isDistributorNewOrdersPage()) return this.dates.listed(createdDate);
    // An order without a delivery date shows an empty cell. The check comes after the one for new
    // orders, which show their creation date and do not need it.
    if (!isDateSet(deliveryDate)) return '';
    return this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage
      ? this.dates.deliveredOn(deliveryDate.value)
      : this.dates.listed(deliveryDate.value);
  }

  protected amountOf(order: Order): string {
    // The input makes points of all amounts, whatever the single order says. It is set on a copy,
    // so the listed order stays as it was.
    const isBonusPointsOrder = this.isPointsCurrency() || order.isBonusPointsOrder;
    return this.amount.listed({ ...order, isBonusPointsOrder });
  }
}
