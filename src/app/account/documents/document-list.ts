/*
 * Shows a paged list that its parent owns and narrows it by a typed part of a number. A change of
 * the filters goes up through changed, and the parent has to load anew and hand the new criteria
 * down. The typed text is compared with loaded rows alone and asks nothing of the server, which is
 * why an empty result is worded differently while the list has more. While a text is typed, the
 * end of the list is hidden too.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectOnline } from '#app/core/settings/selectors';
import { type FilterChoice, OrderFilters, type PeriodCriteria } from '#app/order-history/index';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { Icon } from '#app/ui/icon/icon';
import { InputComponent } from '#app/ui/input/input';
import { ListEnd } from '#app/ui/paged-list/list-end';
import { ListSearch } from '#app/ui/paged-list/list-search';
import type { PagedList } from '#app/ui/paged-list/paged-list';
import { Column, Table } from '#app/ui/table/table';

/** Invoices and the like of one period, among which a part of a number finds those that have arrived. */
@Component({
  selector: 'kav-document-list',
  imports: [
    EmptyState,
    Icon,
    InputComponent,
    ListEnd,
    OrderFilters,
    ReactiveFormsModule,
    Table,
    TranslatePipe,
  ],
  template: `
    @if (isOnline()) {
      <div class="toolbar" data-kav-tutorial="date-filter" role="search">
        <kav-input
          class="toolbar__search"
          inputmode="search"
          [formControl]="search.control"
          [placeholder]="placeholder() | translate"
        >
          <span class="input__icon-b"><kav-icon name="search" /></span>
        </kav-input>
        <kav-order-filters
          reachesBack
          [choices]="choices()"
          [criteria]="criteria()"
          [defaults]="defaults()"
          [pageName]="pageName()"
          (changed)="filter($event)"
        />
      </div>
    }
    @if (rows().length) {
      <kav-table [columns]="columns()" [label]="label() | translate" [rows]="rows()" />
    }
    @if (!search.text()) {
      <kav-list-end [emptyTitle]="emptyTitle()" [list]="list()" [pageName]="pageName()" />
    } @else if (!rows().length) {
      <kav-empty-state
        title="account.documents.empty.title"
        [text]="list().hasMore() ? 'account.documents.only-latest-searched' : 'account.documents.empty.text'"
      />
    }
  `,
})
export class DocumentList<Row, Criteria extends PeriodCriteria> {
  /**
   * Offline, the whole toolbar goes, and with it both the search and the filters.
   */
  protected readonly isOnline = inject(Store).selectSignal(selectOnline);
  protected readonly search = new ListSearch();

  readonly list = input.required<PagedList<Row>>();
  /**
   * Gives the part of a row that the search looks at, whatever the columns show.
   */
  readonly numberOf = input.required<(row: Row) => string>();
  readonly columns = input.required<readonly Column<Row>[]>();
  readonly choices = input<readonly FilterChoice<Criteria>[]>([]);
  /**
   * Has to be the very object that the filters work with, since filter() compares by reference.
   */
  readonly criteria = input.required<Criteria>();
  readonly defaults = input.required<Criteria>();
  /** Translation keys. */
  readonly label = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly emptyTitle = input.required<string>();
  readonly pageName = input('');
  readonly changed = output<Criteria>();

  /**
   * An empty text is part of every number, so without a search all loaded rows stay. The number is
   * put in lower case here but the text is not, so search.text() has to be in lower case already.
   */
  protected readonly rows = computed(() => {
    const text = this.search.text();
    return this.list()
      .rows()
      .filter((row) => this.numberOf()(row).toLowerCase().includes(text));
  });

  protected filter(criteria: Criteria): void {
    // The same object means that nothing was chosen, and the list is spared a reload. An equal
    // copy counts as a change.
    if (criteria === this.criteria()) return;
    // Cleared before the parent hears of it, as a text meant for the old period would hide rows of
    // the new one.
    this.search.clear();
    this.changed.emit(criteria);
  }
}
