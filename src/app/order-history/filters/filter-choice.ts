import { isSameDay, parseISO } from 'date-fns';
import type { NameValueOption } from '#app/core/filters/name-value-option';
import type { DateRange } from '#app/ui/calendar/date-range';

/** The value of a choice that narrows nothing. */
export const all = 'All';

/** What every search of orders has. */
export interface PeriodCriteria {
  startDate: string;
  endDate: string;
}

/** One of several values to filter or sort by, and where the criteria keep it. */
export interface FilterChoice<Criteria> {
  /** A translation key. */
  title: string;
  items: readonly NameValueOption[];
  read: (criteria: Criteria) => string;
  write: (criteria: Criteria, value: string) => Criteria;
  /** Wide screens show it in the bar, where it applies at once. */
  isInBar?: boolean;
  /** The badge leaves it out. */
  isUncounted?: boolean;
}

export const rangeOf = ({ startDate, endDate }: PeriodCriteria): DateRange => ({
  fromDate: parseISO(startDate),
  toDate: parseISO(endDate),
});

export const isSamePeriod = (a: DateRange, b: DateRange): boolean =>
  isSameDay(a.fromDate, b.fromDate) && isSameDay(a.toDate, b.toDate);

/** A chosen status stays on offer in a period that has no such order. */
export const withChosen = (found: readonly string[], chosen?: readonly string[] | null): string[] => [
  ...new Set([...found, ...(chosen ?? [])]),
];

/** Those that are not as at first. */
const chosenOf = <Criteria>(
  choices: readonly FilterChoice<Criteria>[],
  criteria: Criteria,
  defaults: Criteria,
): FilterChoice<Criteria>[] => choices.filter(({ read }) => read(criteria) !== read(defaults));

export const isUsual = <Criteria extends PeriodCriteria>(
  choices: readonly FilterChoice<Criteria>[],
  criteria: Criteria,
  defaults: Criteria,
): boolean =>
  isSamePeriod(rangeOf(criteria), rangeOf(defaults)) && !chosenOf(choices, criteria, defaults).length;

/** How many filters differ from those of the first look. */
export function countFilters<Criteria extends PeriodCriteria>(
  choices: readonly FilterChoice<Criteria>[],
  criteria: Criteria,
  defaults: Criteria,
): number {
  const chosen = chosenOf(choices, criteria, defaults).filter(({ isUncounted }) => !isUncounted);
  return chosen.length + Number(!isSamePeriod(rangeOf(criteria), rangeOf(defaults)));
}
