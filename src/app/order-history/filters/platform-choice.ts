/*
 * Builds a choice between two values that stand for one boolean in the criteria. It has no entry
 * for all orders: a flag that is not set reads as 'own', the same as false.
 */
import { FilterChoice } from './filter-choice';

/** Whether the orders were placed here or on another platform. */
export const platformChoice = <Criteria extends { isExternalOrders?: boolean }>(
  textOf: (key: string) => string,
): FilterChoice<Criteria> => ({
  title: 'shared.filters.platform',
  items: [
    { name: textOf('shared.platform-filters.ZUB-Orders'), value: 'own' },
    { name: textOf('shared.platform-filters.External-Orders'), value: 'external' },
  ],
  read: ({ isExternalOrders }) => (isExternalOrders ? 'external' : 'own'),
  write: (criteria, value) => ({ ...criteria, isExternalOrders: value === 'external' }),
  isInBar: true,
});
