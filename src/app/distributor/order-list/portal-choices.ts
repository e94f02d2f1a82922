/*
 * Builds the status and sort choices that the filters of portal lists show. It keeps no state of
 * its own: callers pass in the statuses and criteria, and get back objects that read from the
 * criteria or write a changed copy.
 */
import { inject, Service } from '@angular/core';
import { injectTexts } from '#app/core/language/texts';
import {
  type FilterChoice,
  OrderStatusesTranslateService,
  statusChoice,
  withChosen,
} from '#app/order-history/index';
import type { PortalCriteria } from './listed-orders';
import { SeenStatus } from './seen-status';

const text = 'distributor.distributor-orders-page.';
/**
 * Each value that `sort` may be given needs an entry here: 'Total:desc' leads to the text
 * `sorting.price`.
 */
const sortTexts = { 'CreatedDate:desc': 'date', OutletName: 'outlet', 'Total:desc': 'price' } as const;

/** What the lists of all portals can be filtered and sorted by. */
@Service()
export class PortalChoices {
  private readonly seenStatus = inject(SeenStatus);
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly textOf = injectTexts();

  status<Criteria extends PortalCriteria>(
    found: readonly string[],
    { statuses }: Criteria,
  ): FilterChoice<Criteria> {
    // The name is looked up for what `seenStatus` makes of the code, while `value` keeps the code
    // itself.
    const known = this.statusTexts.translateStatuses(withChosen(found, statuses)).map(({ value }) => ({
      name: this.statusTexts.nameOf(this.seenStatus.of(value)),
      value,
    }));
    return statusChoice(`${text}filter-status`, this.textOf('shared.order-status.all'), known, []);
  }

  sort<Criteria extends PortalCriteria>(...values: PortalCriteria['sort'][]): FilterChoice<Criteria> {
    return {
      title: `${text}sort-by`,
      items: values.map((value) => ({ name: this.textOf(`${text}sorting.${sortTexts[value]}`), value })),
      read: ({ sort }) => sort,
      // Only `sort` is replaced in the copy, so the other filters stay.
      write: (criteria, sort) => ({ ...criteria, sort: sort as PortalCriteria['sort'] }),
      isInBar: true,
    };
  }
}
