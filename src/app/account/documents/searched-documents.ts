import { DestroyRef, inject, type Signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { PeriodCriteria } from '#app/order-history/index';
import { keepUsual } from '#app/ui/paged-list/keep-usual';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { type Page, pageSize } from './account-documents';

interface Source<Row, Criteria> {
  /** What is shown at first, and again when the filters are cleared. A page may stay open overnight. */
  usual: () => Criteria;
  load: (page: number, criteria: Criteria) => Observable<Page<Row>>;
  /** The number alone is not enough: instalments share that of their invoice. */
  idOf: (row: Row) => string;
  numberOf: (row: Row) => string;
}

export interface SearchedDocuments<Row, Criteria> extends Source<Row, Criteria> {
  first: Signal<Criteria>;
  criteria: Signal<Criteria>;
  list: PagedList<Row>;
  show: (criteria: Criteria) => void;
}

/** The documents that a page shows, for as long as it stands. */
export function searchDocuments<Row, Criteria extends PeriodCriteria>(
  source: Source<Row, Criteria>,
): SearchedDocuments<Row, Criteria> {
  const { criteria, first } = keepUsual(source.usual, () => list.renew());
  const list = new PagedList<Row>(pageSize, (page) => source.load(page, criteria()), source.idOf);
  list.restart();
  inject(DestroyRef).onDestroy(() => list.stop());
  return {
    ...source,
    first,
    criteria: criteria.asReadonly(),
    list,
    show: (chosen) => {
      criteria.set(chosen);
      list.restart();
    },
  };
}
