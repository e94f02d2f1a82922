/*
 * Supplies the shared order list with what is particular to sales representatives: the search it
 * starts with, the request that answers a search, and the rule that no order drops out.
 */
import { inject, Injectable } from '@angular/core';
import { subMonths } from 'date-fns';
import { SalesRepresentativesApi } from '#app/api/field-sales/client';
import type { FieldOrderSearchCriteria } from '#app/api/field-sales/types';
import { today } from '#app/core/dates/date-reading';
import { ListedOrders, ordersSince } from '../order-list/listed-orders';

@Injectable()
export class SalesRepOrders extends ListedOrders<FieldOrderSearchCriteria> {
  private readonly api = inject(SalesRepresentativesApi);

  /**
   * Where the earlier month is shorter, subMonths takes its last day.
   */
  protected usualNow(): FieldOrderSearchCriteria {
    return { ...ordersSince(subMonths(today(), 3)), outletIds: [] };
  }

  protected ask(criteria: FieldOrderSearchCriteria) {
    return this.api.searchOrders(criteria);
  }

  /** Nothing changes here. */
  protected keeps(): boolean {
    return true;
  }
}
