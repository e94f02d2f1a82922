import { inject, Service } from '@angular/core';
import type { OrderSearchCriteria } from '#app/api/orders/types';
import { AnalyticService } from '#app/core/analytics/index';
import { DateService } from '#app/core/dates/date-service';
import { StoreService } from '#app/core/store/store-service';
import { type FilterChoice, selectSearchOrdersCriteria } from '#app/order-history/index';
import { OrderChoices } from './order-choices';

/** Tells the statistics of the page by what customers look for their orders, in the words that they see. */
@Service()
export class FilterReport {
  private readonly analyticService = inject(AnalyticService);
  private readonly dateService = inject(DateService);
  private readonly orderChoices = inject(OrderChoices);
  private readonly storeService = inject(StoreService);

  send(number: string): void {
    const criteria = this.storeService.getSelector(selectSearchOrdersCriteria);
    if (!criteria) return;
    const day = (date: string) => this.dateService.toAnalyticsDateFormat(new Date(date));
    this.analyticService.sendFilterOrders([
      {
        filterAttributes: [
          { name: 'ordernumber', filter: number ? [number] : '' },
          { name: 'orderstatus', value: [namesOf(this.orderChoices.status(), criteria)] },
          { name: 'ordertype', filter: [namesOf(this.orderChoices.type(), criteria)] },
          { name: 'date', value: [day(criteria.startDate), day(criteria.endDate)] },
        ],
      },
    ]);
  }
}

/** What is chosen; all there is to choose from when that is "All", which always stands first. */
function namesOf(
  { items, read }: FilterChoice<OrderSearchCriteria>,
  criteria: OrderSearchCriteria,
): string[] {
  const [, ...choices] = items;
  const chosen = choices.filter(({ value }) => value === read(criteria));
  return (chosen.length ? chosen : choices).map(({ name }) => name);
}
