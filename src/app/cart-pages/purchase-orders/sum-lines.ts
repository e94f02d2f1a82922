import type { CurrencyFormat } from '#app/api/settings/types';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import type { TotalsLine } from '#app/ui/totals/totals';
import type { OrderSums } from './purchase-order-groups';

/** All that the total is made of, so that nobody pays more than he has read. */
export const sumLines = (
  { quantity, subTotal, deposit, tax }: Omit<OrderSums, 'total'>,
  money: (amount: number) => string,
  format?: CurrencyFormat,
): TotalsLine[] => [
  { title: 'cart-pages.mass-order.quantity', value: writeQuantity(quantity, format) },
  { title: 'shared.totals.subtotal', value: money(subTotal) },
  ...(deposit ? [{ title: 'shared.totals.deposit', value: money(deposit) }] : []),
  ...(tax ? [{ title: 'shared.totals.tax', value: money(tax) }] : []),
];
