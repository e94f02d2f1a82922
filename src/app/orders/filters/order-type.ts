/*
 * Turns an order type into search criteria and reads the type back from such criteria. With notes
 * switched on, a credit or debit note is known by its document type, the other types by
 * isOfflineOrder.
 */
import type { OrderSearchCriteria } from '#app/api/orders/types';

export const orderTypes = ['all', 'online', 'offline', 'credit-note', 'debit-note'] as const;
export type OrderType = (typeof orderTypes)[number];

type TypeCriteria = Pick<OrderSearchCriteria, 'isOfflineOrder' | 'documentType'>;

const notes: Partial<Record<OrderType, string>> = {
  'credit-note': 'credit note',
  'debit-note': 'debit note',
};

/** Some countries list credit and debit notes among the orders, and tell them apart by the document. */
export function criteriaOfType(type: OrderType, withNotes: boolean): TypeCriteria {
  if (type === 'all') return { isOfflineOrder: undefined, documentType: undefined };
  return {
    isOfflineOrder: type !== 'online',
    documentType: withNotes ? (notes[type] ?? 'standard order') : undefined,
  };
}

export function typeOfCriteria({ isOfflineOrder, documentType }: TypeCriteria): OrderType {
  // Notes come first, since their isOfflineOrder is true and would read as 'offline'. The
  // truthiness check keeps an undefined documentType from matching 'all', which has no entry in
  // notes.
  const note = orderTypes.find((type) => notes[type] && notes[type] === documentType);
  if (note) return note;
  if (isOfflineOrder === undefined) return 'all';
  return isOfflineOrder ? 'offline' : 'online';
}
