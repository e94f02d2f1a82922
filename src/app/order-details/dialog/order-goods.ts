import type { Order, OrderLineItem } from '#app/api/orders/types';
import { invoicedPrice } from '#app/catalog/index';
import { giftsLast } from '#app/products/index';

/**
 * The lines of an order without its empties; what was free comes last, as in every list of an order. With
 * `priceOf`, for countries that list notes with the orders, what is to pay comes first and then the larger amounts.
 */
export function goodsOf(
  { hasInvoice, items }: Order,
  priceOf?: (line: OrderLineItem) => number,
): OrderLineItem[] {
  const inList = giftsLast(items.filter(({ isReturnableEmpty }) => !isReturnableEmpty));
  if (!priceOf) return inList;
  const amountOf = (line: OrderLineItem) => (hasInvoice ? invoicedPrice(line) : priceOf(line));
  const isToPay = (line: OrderLineItem) => amountOf(line) > 0;
  return [
    ...inList.filter(isToPay),
    ...inList.filter((line) => !isToPay(line)).toSorted((a, b) => amountOf(b) - amountOf(a)),
  ];
}
