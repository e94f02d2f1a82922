import { inject, Service } from '@angular/core';
import { AnalyticService } from '#app/core/analytics/index';
import { DateService } from '#app/core/dates/date-service';
import { StoreService } from '#app/core/store/store-service';
import { selectOrdersResponse, selectSearchOrdersCriteria } from '#app/order-history/index';
import { typeOfCriteria } from './order-type';

/** Tells the statistics of the page by what customers look for their orders. */
@Service()
export class FilterReport {
  private readonly analyticService = inject(AnalyticService);
  private readonly dateService = inject(DateService);
  private readonly storeService = inject(StoreService);

  send(number: string): void {
    const criteria = this.storeService.getSelector(selectSearchOrdersCriteria);
    if (!criteria) return;
    const { statuses } = this.storeService.getSelector(selectOrdersResponse);
    const day = (date: string) => this.dateService.toAnalyticsDateFormat(new Date(date));
    this.analyticService.sendFilterOrders([
      {
        filterAttributes: [
          { name: 'ordernumber', filter: number ? [number] : '' },
          { name: 'orderstatus', value: [criteria.statuses ?? statuses] },
          { name: 'ordertype', filter: [[typeOfCriteria(criteria)]] },
          { name: 'date', value: [day(criteria.startDate), day(criteria.endDate)] },
        ],
      },
    ]);
  }
}
