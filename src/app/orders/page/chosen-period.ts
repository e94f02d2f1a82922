import { inject, Service } from '@angular/core';
import type { OrderSearchCriteria, Period } from '#app/api/orders/types';
import { selectOutletId } from '#app/core/auth-state/selectors';
import { ownedSignal } from '#app/core/session/owned';
import { isSamePeriod, OrderService, rangeOf } from '#app/order-history/index';

/** How far back a customer looks through his orders. It waits for him while he looks at other pages. */
@Service()
export class ChosenPeriod {
  private readonly orderService = inject(OrderService);
  private readonly period = ownedSignal(selectOutletId, (): Period | null => null);
  /** Without a number, as many as are usual in the country. They go on with the days. */
  readonly months = ownedSignal(selectOutletId, (): number | undefined => undefined);

  /** A usual one goes on with the days instead. */
  note(criteria: OrderSearchCriteria, usual: OrderSearchCriteria): void {
    const { startDate, endDate } = criteria;
    this.period.set(isSamePeriod(rangeOf(criteria), rangeOf(usual)) ? null : { startDate, endDate });
  }

  criteria(): OrderSearchCriteria | null {
    const [months, period] = [this.months(), this.period()];
    return months || period ? { ...this.orderService.getDefaultSearchCriteria(months), ...period } : null;
  }
}
