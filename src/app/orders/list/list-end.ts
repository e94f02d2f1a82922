import { Component, input } from '@angular/core';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { ComingPage } from './coming-page';
import { EndOfList } from './end-of-list';
import { OrdersFailure } from './orders-failure';
import { PagedList } from './paged-list';

/** What stands below a list: its next page, or why there is none. */
@Component({
  selector: 'kav-list-end',
  imports: [ComingPage, EmptyState, EndOfList, OrdersFailure],
  template: `
    @if (list().hasFailed()) {
      <kav-orders-failure (tryAgain)="list().next()" />
    } @else if (list().isEmpty()) {
      <kav-empty-state text="shared.order-list.empty.text" title="shared.order-list.empty.title" />
    } @else if (list().hasMore()) {
      <div kavEndOfList (reached)="list().next()"></div>
    } @else if (list().isGrowing()) {
      <kav-coming-page />
    }
  `,
})
export class ListEnd {
  readonly list = input.required<PagedList<unknown>>();
}
