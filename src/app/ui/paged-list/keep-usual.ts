import { type Signal, signal, type WritableSignal } from '@angular/core';
import { keepFresh } from '../keep-fresh';

interface OfPeriod {
  startDate: string;
  endDate: string;
}

/**
 * What a page asks for, and what it asks for at first. A page may stay open overnight: a period that nobody has chosen
 * goes on with the days.
 */
export function keepUsual<Criteria extends OfPeriod>(
  usual: () => Criteria,
  renew: () => void,
): { first: Signal<Criteria>; criteria: WritableSignal<Criteria> } {
  const first = signal(usual());
  const criteria = signal(first());
  keepFresh(() => {
    const { startDate, endDate } = usual();
    const before = first();
    first.set({ ...before, startDate, endDate });
    if (criteria().startDate === before.startDate && criteria().endDate === before.endDate) {
      criteria.update((chosen) => ({ ...chosen, startDate, endDate }));
    }
    renew();
  });
  return { first: first.asReadonly(), criteria };
}
