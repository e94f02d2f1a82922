import { inject, Service } from '@angular/core';
import { AnalyticService } from '#app/core/analytics/index';
import { DateService } from '#app/core/dates/date-service';
import { type FilterChoice, PeriodCriteria } from './filter-choice';

/** Tells the statistics of the page by what people look for orders, in the words that they see. */
@Service()
export class FilterReport {
  private readonly analyticService = inject(AnalyticService);
  private readonly dateService = inject(DateService);

  send<Criteria extends PeriodCriteria>(
    criteria: Criteria,
    number: string,
    status: FilterChoice<Criteria>,
    type?: FilterChoice<Criteria>,
  ): void {
    const day = (date: string) => this.dateService.toAnalyticsDateFormat(new Date(date));
    this.analyticService.sendFilterOrders([
      {
        filterAttributes: [
          { name: 'ordernumber', filter: number ? [number] : '' },
          { name: 'orderstatus', value: [namesOf(status, criteria)] },
          ...(type ? [{ name: 'ordertype', filter: [namesOf(type, criteria)] }] : []),
          { name: 'date', value: [day(criteria.startDate), day(criteria.endDate)] },
        ],
      },
    ]);
  }
}

/** What is chosen; all there is to choose from when that is "All", which always stands first. */
function namesOf<Criteria>({ items, read }: FilterChoice<Criteria>, criteria: Criteria): string[] {
  const choices = items.length > 1 ? items.slice(1) : items;
  const chosen = choices.filter(({ value }) => value === read(criteria));
  return (chosen.length ? chosen : choices).map(({ name }) => name);
}
