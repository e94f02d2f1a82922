import type { Order } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';

/** By which messages name an order, since whoever reads them may be at another one by now. */
export function injectOrderName(): (order: Pick<Order, 'number'>) => string {
  const textOf = injectTexts();
  return ({ number }) => `${textOf('shared.order-list.order-number-title')} ${number}`;
}
