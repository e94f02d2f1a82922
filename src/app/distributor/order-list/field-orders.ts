/*
 * Shows the orders of the outlets that a user visits, with an outlet selector, filters, delivery
 * figures and the list itself. The criteria and rows live in the `ListedOrders` that the parent
 * passes in; this component only reads its signals and calls `search` or `restart` on it. A new
 * outlet or filter goes to `search`, which replaces the criteria and starts the list over, and the
 * signals bring the result back to the template. Opening an order is passed up to the parent as an
 * output.
 */
import { Component, computed, inject, input, OnInit, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { FieldOrderSearchCriteria } from '#app/api/field-sales/types';
import type { Order } from '#app/api/orders/types';
import type { Outlet } from '#app/api/security/types';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { BasePage, PageContent } from '#app/layout/index';
import { isUsual, OrderDelivered, OrderFilters, OrdersBar } from '#app/order-history/index';
import { OutletSelector } from '#app/outlet-and-depot/index';
import { keepClientFresh } from '#app/ui/keep-fresh';
import { ListEnd } from '#app/ui/paged-list/list-end';
import type { ListedOrders } from './listed-orders';
import { PortalOrderList } from './portal-order-list';
import { PortalChoices } from './portal-choices';

/** The one page of people who visit outlets: the orders of those outlets. */
@Component({
  selector: 'kav-field-orders',
  imports: [
    BasePage,
    ListEnd,
    OrderDelivered,
    OrderFilters,
    OrdersBar,
    OutletSelector,
    PageContent,
    PortalOrderList,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-content>
        <header class="page__title-row">
          <h1>{{ heading() | translate }}</h1>
        </header>
        <div class="toolbar">
          @if (outlets().length) {
            <kav-outlet-selector
              mode="filter"
              [selectView]="true"
              [userOutlets]="{ outlets: outlets() }"
              (setSelectedOutlet)="chooseOutlet($event)"
            />
          }
          <kav-order-filters
            [choices]="choices()"
            [criteria]="orders().criteria()"
            [defaults]="defaults()"
            [pageName]="pageName()"
            (changed)="orders().search($event)"
          />
        </div>
        @if (orders().hasFigures()) {
          <kav-order-delivered [statistics]="orders().delivered()" />
        }
        <kav-portal-order-list
          [isNarrowed]="isNarrowed()"
          [orders]="orders().list.rows()"
          (openModal)="openModal.emit($event)"
        />
        <kav-list-end
          [emptyText]="isNarrowed() ? 'distributor.distributor-order-list.none-fits' : undefined"
          [emptyTitle]="'shared.order-list.' + (isNarrowed() ? 'empty.title' : 'empty-not-filtered')"
          [list]="orders().list"
          [pageName]="pageName()"
        />
        <kav-orders-bar [count]="orders().list.total()" [heading]="heading()" />
      </kav-content>
    </kav-base-page>
  `,
  // No way back stands above the title here.
  styles: `
    header {
      padding-block-start: var(--space-4);
    }
  `,
})
export class FieldOrders implements OnInit {
  private readonly portalChoices = inject(PortalChoices);
  private readonly contact = inject(Store).selectSignal(selectUserContact);

  /** A translation key. */
  readonly heading = input.required<string>();
  readonly pageName = input.required<string>();
  /**
   * Has to be the same object that follows answered steps, since criteria, rows and figures are
   * all read from it.
   */
  readonly orders = input.required<ListedOrders<FieldOrderSearchCriteria>>();
  /** Codes of the statuses that the orders can be filtered by. */
  readonly statuses = input<readonly string[]>([]);
  readonly openModal = output<Order>();

  /**
   * A user without a contact or outlets gets an empty list, and the template then leaves out the
   * selector.
   */
  protected readonly outlets = computed(() => this.contact()?.outlets ?? []);
  /**
   * Computed again with each change of the criteria, because the chosen statuses go into the
   * status choice. The sorting offers two values, the latest orders first or by outlet.
   */
  protected readonly choices = computed(() => [
    this.portalChoices.status(this.statuses(), this.orders().criteria()),
    this.portalChoices.sort<FieldOrderSearchCriteria>('CreatedDate:desc', 'OutletName'),
  ]);
  /** The outlet has a field of its own, which no filter resets. */
  protected readonly defaults = computed(() => ({
    ...this.orders().first,
    outletIds: this.orders().criteria().outletIds,
  }));

  /**
   * The outlet needs its own check: `defaults` takes over the current `outletIds`, so a comparison
   * with it can never show that one is chosen. With one outlet picked and all else untouched, the
   * length of 1 alone makes this true, and the empty list then says that nothing fits.
   */
  protected readonly isNarrowed = computed(
    () =>
      this.orders().criteria().outletIds.length > 0 ||
      !isUsual(this.choices(), this.orders().criteria(), this.defaults()),
  );

  constructor() {
    // Passed as a function because `isNarrowed` reads required inputs, which have no value yet in
    // the constructor.
    keepClientFresh(() => this.isNarrowed());
  }

  ngOnInit(): void {
    // The first read has to wait until here, when the inputs are set. `ListedOrders` loads nothing
    // until it is told to begin.
    this.orders().restart();
  }

  protected chooseOutlet({ id }: Outlet): void {
    // The selector's entry 'all' stands for no restriction and becomes an empty array; an outlet
    // with id '7' becomes ['7']. The other criteria are copied, so a chosen status or period
    // survives the change.
    this.orders().search({ ...this.orders().criteria(), outletIds: id === 'all' ? [] : [id] });
  }
}
