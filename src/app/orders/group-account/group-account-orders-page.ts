/*
 * Lets a contact look through the orders of their outlets, narrowed by outlet, filters and
 * sorting. The criteria signal is the one source for all of it: the outlet selector and the
 * filters both end in search, which stores the new criteria and restarts the list. The list's
 * loader reads the criteria for its request, and the statuses in the answer go back to
 * GroupChoices, whose choices feed the filters. An order that is opened is shown in a modal, which
 * the page closes when it goes.
 */
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map, tap } from 'rxjs';
import type { GroupAccountOrderSearchCriteria } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import type { Outlet } from '#app/api/security/types';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { BasePage, NewOrderLink, PageContent } from '#app/layout/index';
import { isUsual, OrderFilters, OrdersBar, OrderService, withChosen } from '#app/order-history/index';
import { OutletSelector } from '#app/outlet-and-depot/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ListEnd } from '#app/ui/paged-list/list-end';
import { keepUsual } from '#app/ui/paged-list/keep-usual';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { GroupAccountOrderList } from './group-account-order-list';
import { GroupChoices } from './group-choices';

/** The orders of all outlets of a contact, to look at. */
@Component({
  selector: 'kav-group-account-orders-page',
  imports: [
    BackButton,
    BasePage,
    GroupAccountOrderList,
    ListEnd,
    NewOrderLink,
    OrderFilters,
    OrdersBar,
    OutletSelector,
    PageContent,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'order.group-order-page.title' | translate }}</h1>
        </header>
        <div class="toolbar">
          <kav-outlet-selector
            mode="filter"
            [selectView]="true"
            [userOutlets]="userOutlets()"
            (setSelectedOutlet)="chooseOutlet($event)"
          />
          <kav-order-filters
            pageName="Group Account Orders"
            [choices]="choices()"
            [criteria]="criteria()"
            [defaults]="defaults()"
            (changed)="search($event)"
          />
        </div>
        <kav-group-account-order-list [orders]="list.rows()" (openModal)="open($event)" />
        <kav-list-end
          failedTitle="order.orders-page.failed"
          pageName="Group Account Orders"
          [emptyText]="isNarrowed() ? 'shared.order-list.empty.text' : undefined"
          [emptyTitle]="'shared.order-list.' + (isNarrowed() ? 'empty.title' : 'empty-not-filtered')"
          [list]="list"
          ><kav-new-order-link
        /></kav-list-end>
        <kav-orders-bar heading="order.group-order-page.title" [count]="list.total()" />
      </kav-content>
    </kav-base-page>
  `,
})
export class GroupAccountOrdersPage {
  private readonly groupChoices = inject(GroupChoices);
  private readonly modalService = inject(ModalService);
  private readonly orderService = inject(OrderService);
  private readonly contact = inject(Store).selectSignal(selectUserContact);

  protected readonly choices = this.groupChoices.choices;
  /**
   * A contact that is not there yet gives an empty list of outlets, so the selector has an array
   * to work with from the start.
   */
  protected readonly userOutlets = computed(() => ({ outlets: this.contact()?.outlets ?? [] }));
  /**
   * Both arguments are functions because list is a field further down and does not exist yet when
   * this one is set up.
   */
  private readonly asked = keepUsual<GroupAccountOrderSearchCriteria>(
    () => this.firstCriteria(),
    () => this.list.renew(),
  );
  protected readonly criteria = this.asked.criteria;
  /** The outlet has a field of its own, which no filter resets. */
  protected readonly defaults = computed(() => ({
    ...this.asked.first(),
    outletIds: this.criteria().outletIds,
  }));
  /**
   * The defaults copy the current outletIds, so a chosen outlet makes no difference to isUsual and
   * has to be checked by itself. The answer decides which text stands below an empty list.
   */
  protected readonly isNarrowed = computed(
    () => this.criteria().outletIds.length > 0 || !isUsual(this.choices(), this.criteria(), this.defaults()),
  );
  /**
   * Has to stay below criteria, whose page size is read right here, once. The loader spreads the
   * criteria first and pageNumber after them, so the page that the list asks for replaces the one
   * kept in the criteria. The statuses are taken out in tap, since map passes on only the rows and
   * the total.
   */
  protected readonly list = new PagedList<Order>(
    this.criteria().pageSize,
    (pageNumber) =>
      this.orderService.getGroupAccountOrders({ ...this.criteria(), pageNumber }).pipe(
        tap(({ statuses }) => this.groupChoices.statuses.set(withChosen(statuses, this.criteria().statuses))),
        map(({ orders, totalCount }) => ({ rows: orders, totalCount })),
      ),
    ({ id }) => id,
  );

  constructor() {
    this.list.restart();
    // Without this an answer could still arrive for a page that has gone, and the modal could stay
    // open over the next one.
    inject(DestroyRef).onDestroy(() => {
      this.list.stop();
      this.modalService.toggleModal(ModalId.groupOrder, false);
    });
  }

  protected chooseOutlet({ id }: Outlet): void {
    // The entry for all outlets has the id 'all', which becomes an empty list. An outlet with the
    // id '42' becomes ['42'], so at most one outlet is searched for at a time.
    this.search({ ...this.criteria(), outletIds: id === 'all' ? [] : [id] });
  }

  protected search(criteria: GroupAccountOrderSearchCriteria): void {
    // The criteria are set before the restart, because the loader reads them when it is called and
    // would otherwise ask with the old ones.
    this.criteria.set(criteria);
    this.list.restart();
  }

  protected open(order: Order): void {
    this.modalService.toggleModal(ModalId.groupOrder, true, { order });
  }

  private firstCriteria(): GroupAccountOrderSearchCriteria {
    // The fields are picked one by one, so that other fields of the usual order search do not slip
    // into the request for a group.
    const { startDate, endDate, sort, pageNumber, pageSize } = this.orderService.getDefaultSearchCriteria(1);
    return { outletIds: [], statuses: [], startDate, endDate, sort, pageNumber, pageSize };
  }
}
