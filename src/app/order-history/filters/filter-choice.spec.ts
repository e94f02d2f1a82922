/*
 * Checks how filters that differ from the defaults are counted, and how statuses that share a name
 * become one entry. The first test uses bare choices that only read; the second takes a status
 * choice through writing and reading back.
 */
import type { OrderSearchCriteria } from '#app/api/orders/types';
import { all, countFilters, FilterChoice, isUsual } from './filter-choice';
import { statusChoice } from './status-choice';

const defaults: OrderSearchCriteria = {
  startDate: '2026-05-01T00:00:00.000Z',
  endDate: '2026-05-31T21:59:59.999Z',
  pageNumber: 1,
  pageSize: 50,
};
const choice = (key: 'sort' | 'documentType', isUncounted = false): FilterChoice<OrderSearchCriteria> => ({
  title: key,
  items: [],
  // A key missing from the criteria reads as an empty text on both sides, so it equals the
  // default.
  read: (criteria) => criteria[key] ?? '',
  write: (criteria) => criteria,
  isUncounted,
});

it.each<[string, Partial<OrderSearchCriteria>, number, boolean]>([
  ['the first look', {}, 0, true],
  ['another sorting', { sort: 'CustomerName:asc' }, 1, false],
  ['what never counts', { documentType: 'credit note' }, 0, false],
  ['a longer period', { startDate: '2026-03-01T00:00:00.000Z' }, 1, false],
])('counts the filters of %s', (_, more, count, usual) => {
  // The document type is left out of the count but still makes the criteria unusual: hence 0 and
  // false in its row.
  const choices = [choice('sort'), choice('documentType', true)];
  const criteria = { ...defaults, ...more };
  expect(countFilters(choices, criteria, defaults)).toBe(count);
  expect(isUsual(choices, criteria, defaults)).toBe(usual);
});

it('offers statuses of one name once, and asks for all their codes', () => {
  const known = ['Cancelled', 'Received', 'Cancelled'].map((name, at) => ({ name, value: `code-${at}` }));
  const status = statusChoice<OrderSearchCriteria>('Status', 'All', known, null);
  expect(status.items.map(({ name }) => name)).toEqual(['All', 'Cancelled', 'Received']);
  const criteria = status.write(defaults, 'code-0');
  // The name behind code-0 also belongs to code-2, so both are written; reading goes by the first
  // code and returns code-0.
  expect([criteria.statuses, status.read(criteria)]).toEqual([['code-0', 'code-2'], 'code-0']);
  expect([status.write(criteria, all).statuses, status.read(defaults)]).toEqual([null, all]);
});
