/*
 * Lays out a whole page around the bundle that searchDocuments() returns: toolbar, table and the
 * end of the list. The bundle holds the list, the criteria and the way to change them, so a new
 * filter goes straight to show(), which restarts the list, and the parent need not listen. While a
 * search is on and the list is not whole, the end of the list stays below the rows found; once it
 * is whole, it gives way, to an empty state if nothing matches.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectOnline } from '#app/core/settings/selectors';
import { searchFor } from '#app/core/text/string-helpers';
import { BasePage, PageContent } from '#app/layout/index';
import { type FilterChoice, OrderFilters, type PeriodCriteria } from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { Icon } from '#app/ui/icon/icon';
import { InputComponent } from '#app/ui/input/input';
import { NoTooltip } from '#app/ui/no-tooltip';
import { ListEnd } from '#app/ui/paged-list/list-end';
import { ListSearch } from '#app/ui/paged-list/list-search';
import { Column, Table } from '#app/ui/table/table';
import type { SearchedDocuments } from './searched-documents';

/** Invoices and the like of one period. A part of a number finds one: later pages follow until it is there. */
@Component({
  selector: 'kav-documents-page',
  imports: [
    BackButton,
    BasePage,
    EmptyState,
    Icon,
    InputComponent,
    ListEnd,
    OrderFilters,
    PageContent,
    ReactiveFormsModule,
    Table,
    TranslatePipe,
  ],
  hostDirectives: [NoTooltip],
  template: `
    @let list = documents().list;
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ title() | translate }}</h1>
        </header>
        <ng-content />
        @if (isOnline()) {
          <div class="toolbar" data-kav-tutorial="date-filter" role="search">
            <kav-input
              class="toolbar__search"
              inputmode="search"
              [attr.data-tracking]="searchTracking()"
              [formControl]="search.control"
              [placeholder]="placeholder() | translate"
            >
              <span class="input__icon-b"><kav-icon name="search" /></span>
            </kav-input>
            <kav-order-filters
              reachesBack
              [choices]="choices()"
              [criteria]="documents().criteria()"
              [defaults]="documents().first()"
              [pageName]="pageName()"
              (changed)="filter($event)"
            />
          </div>
        }
        @if (rows().length) {
          <kav-table
            [columns]="columns()"
            [label]="title() | translate"
            [narrow]="narrow()"
            [rows]="rows()"
          />
        }
        @if (search.text() && list.isWhole()) {
          @if (!rows().length) {
            <kav-empty-state title="account.documents.empty.title" text="account.documents.empty.text" />
          }
        } @else {
          <kav-list-end
            [emptyText]="endNote()"
            [emptyTitle]="emptyTitle()"
            [list]="list"
            [pageName]="pageName()"
          />
          @if (rows().length && list.isWhole() && endNote(); as note) {
            <p class="page__note">{{ note | translate }}</p>
          }
        }
      </kav-content>
    </kav-base-page>
  `,
})
export class DocumentsPage<Row, Criteria extends PeriodCriteria> {
  protected readonly isOnline = inject(Store).selectSignal(selectOnline);
  protected readonly search = new ListSearch();

  /**
   * Made by the parent, whose destruction also stops the list. The page reads from it and changes
   * it through show() alone.
   */
  readonly documents = input.required<SearchedDocuments<Row, Criteria>>();
  readonly columns = input.required<readonly Column<Row>[]>();
  readonly choices = input<readonly FilterChoice<Criteria>[]>([]);
  /**
   * Handed on to the table as it is, and goes with the brief settings that the parent gives its
   * columns.
   */
  readonly narrow = input<'folding' | 'brief'>('folding');
  /** Whether a row stands above the others. */
  readonly isFirst = input<(row: Row) => boolean>(() => false);
  /** Translation keys. */
  readonly title = input.required<string>();
  readonly placeholder = input.required<string>();
  /**
   * Meant for a list without any rows. A search that finds nothing in a whole list has a title of
   * its own.
   */
  readonly emptyTitle = input.required<string>();
  /** Stands below the last row, and where there is none. */
  readonly endNote = input<string>();
  readonly pageName = input('');
  /**
   * Left undefined, it puts no data-tracking attribute on the search field.
   */
  readonly searchTracking = input<string>();

  /**
   * Follows the list, the search text and isFirst, so rows of a later page are filtered and put in
   * place as they arrive.
   */
  protected readonly rows = computed(() => {
    const { list, numberOf } = this.documents();
    const isFirst = this.isFirst();
    const isFound = searchFor(this.search.text());
    return list
      .rows()
      .filter((row) => isFound(numberOf(row)))
      .toSorted((one, other) => Number(isFirst(other)) - Number(isFirst(one)));
  });

  protected filter(criteria: Criteria): void {
    // Compared by reference: the criteria already in use would otherwise restart the list and lose
    // the pages loaded so far.
    if (criteria === this.documents().criteria()) return;
    // Goes before show(), so that the new period does not start out narrowed by a number sought in
    // the old one.
    this.search.clear();
    this.documents().show(criteria);
  }
}
