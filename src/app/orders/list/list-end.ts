/*
 * Chooses what to show below a paged list from the state of that list, and asks it for the next
 * page. During the first load no case applies, so nothing is shown. The marker goes away while a
 * page loads and comes back new afterwards, so it reports again even if it never left the window.
 */
import { Component, input } from '@angular/core';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { ComingPage } from './coming-page';
import { EndOfList } from './end-of-list';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PagedList } from './paged-list';

/** What stands below a list: its next page, or why there is none. */
@Component({
  selector: 'kav-list-end',
  imports: [ComingPage, EmptyState, EndOfList, FailedLoad],
  template: `
    @if (list().hasFailed()) {
      <kav-failed-load
        pageName="Orders"
        text="order.orders-page.failed-text"
        title="order.orders-page.failed"
        (tryAgain)="list().next()"
      />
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
