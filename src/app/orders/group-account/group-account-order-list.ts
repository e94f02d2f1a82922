/*
 * Shows orders in a table and hands the chosen one to the parent, without loading or changing
 * anything itself. The columns are computed from the settings, the price permission and two cell
 * templates of its own view, so a change in the settings rebuilds them. The table gets a callback
 * that passes an order on through openModal. With no orders nothing is drawn, and the parent has
 * to say why.
 */
import { Component, computed, inject, input, output, TemplateRef, viewChild } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { countPackages } from '#app/core/quantity/lines-in-packages';
import { selectSettingsData } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { OrderAmount, OrderDates, OrderStatusBadge } from '#app/order-history/index';
import { injectQuantities } from '#app/ui/pipes/quantity-format';
import { Column, Table } from '#app/ui/table/table';

const title = 'order.group-order-page.group-order-list.';

@Component({
  selector: 'kav-group-account-order-list',
  imports: [OrderStatusBadge, Table, TranslatePipe],
  template: `
    <ng-template #number let-order>
      <button class="button button--link" type="button">
        {{ 'shared.order-list.order-number-title' | translate }} {{ order.number }}
      </button>
    </ng-template>
    <ng-template #status let-listed><kav-order-status [orderStatus]="listed.extendedStatus" /></ng-template>
    @if (orders().length) {
      <kav-table
        narrow="brief"
        [columns]="columns()"
        [label]="'order.group-order-page.title' | translate"
        [open]="open"
        [rows]="orders()"
      />
    }
  `,
})
export class GroupAccountOrderList {
  private readonly amount = inject(OrderAmount);
  private readonly dates = inject(OrderDates);
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly outletNames = inject(OutletNames);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly write = injectQuantities();
  /**
   * Both templates are required queries, which throw when read before the view exists. Only the
   * columns read them, and those are first asked for when the table is bound.
   */
  private readonly number = viewChild.required<TemplateRef<{ $implicit: Order }>>('number');
  private readonly status = viewChild.required<TemplateRef<{ $implicit: Order }>>('status');

  readonly orders = input.required<readonly Order[]>();
  readonly openModal = output<Order>();

  /**
   * An arrow function, because the table receives it as a plain value and it must still find
   * openModal through this.
   */
  protected readonly open = (order: Order) => this.openModal.emit(order);

  /**
   * The optional columns are spread in as a list of one or none, so a column that is switched off
   * leaves no gap and the others keep their order.
   */
  protected readonly columns = computed((): Column<Order>[] => {
    const { showOrderCreatorName } = this.settings();
    return [
      { title: `${title}order-number`, cell: this.number() },
      { title: `${title}date-received`, text: ({ createdDate }) => this.dates.listed(createdDate) },
      ...(showOrderCreatorName
        ? [{ title: `${title}order-creator`, text: (order: Order) => order.customerFullName ?? '' }]
        : []),
      { title: `${title}status`, cell: this.status() },
      {
        title: `${title}outlet-name`,
        text: ({ outletId, outletName }) => this.outletNames.nameOf(outletId, outletName),
      },
      // On phones the column keeps its name where no amount follows it.
      {
        title: `${title}qty`,
        // Returnable empties are taken out before counting, so an order of two product lines and
        // one line of empties counts the packages of the two lines only.
        text: ({ items }) => this.write(countPackages(items.filter((line) => !line.isReturnableEmpty))),
        isNumber: true,
        brief: 'plain',
      },
      ...(this.maySeePrices()
        ? [{ title: `${title}total`, text: (order: Order) => this.amount.write(order), isNumber: true }]
        : []),
    ];
  });
}
