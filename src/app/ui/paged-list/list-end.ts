/*
 * Shows one state of a PagedList at a time, and the order of the branches decides which. A failure
 * goes first, so it is offered for another try even below rows. While there is more, the watch
 * calls next(); the list is then pending, hasMore() turns false and a loader takes the watch's
 * place. When the page has arrived a new watch is made if more remain, so an end that is still
 * near asks again. Below a whole list with rows nothing stands.
 */
import { Component, input } from '@angular/core';
import { ComingRows } from '#app/ui/empty-state/coming-rows';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { ComingPage } from './coming-page';
import { EndWatch } from './end-watch';
import { PagedList } from './paged-list';

/** What stands below a list: its next page, or why there is none, and between its tags the way on from an empty one. */
@Component({
  selector: 'kav-list-end',
  imports: [ComingPage, ComingRows, EmptyState, EndWatch, FailedLoad],
  template: `
    @if (list().hasFailed()) {
      <kav-failed-load [pageName]="pageName()" [title]="failedTitle()" (tryAgain)="list().next()" />
    } @else if (list().isEmpty()) {
      <kav-empty-state [text]="emptyText()" [title]="emptyTitle()"><ng-content /></kav-empty-state>
    } @else if (list().hasMore()) {
      <div kavEndWatch (reached)="list().next()"></div>
    } @else if (list().isGrowing()) {
      <kav-coming-page />
    } @else if (list().isBeginning()) {
      <kav-coming-rows />
    }
  `,
})
export class ListEnd {
  /**
   * Only the members that the template reads, so the type of the rows does not matter here.
   */
  readonly list =
    input.required<
      Pick<PagedList<unknown>, 'hasFailed' | 'hasMore' | 'isBeginning' | 'isEmpty' | 'isGrowing' | 'next'>
    >();
  /** Translation keys. */
  readonly emptyTitle = input.required<string>();
  readonly emptyText = input<string>();
  readonly failedTitle = input('shared.errors.request-failed');
  readonly pageName = input('');
}
