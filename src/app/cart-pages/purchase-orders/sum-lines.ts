import type { CurrencyFormat } from '#app/api/settings/types';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import type { TotalsLine } from '#app/ui/totals/totals';
import type { OrderSums } from './purchase-order-groups';

interface Sums extends Omit<OrderSums, 'total'> {
  /** Only the server knows them, for all orders together. */
  excise?: number;
  delivery?: number;
}

/** All that the total is made of, so that nobody pays more than he has read. */
export const sumLines = (
  { quantity, subTotal, excise, deposit, delivery, tax }: Sums,
  money: (amount: number) => string,
  format?: CurrencyFormat,
): TotalsLine[] => [
  { title: 'cart-pages.mass-order.quantity', value: writeQuantity(quantity, format) },
  { title: 'shared.totals.subtotal', value: money(subTotal) },
  ...(excise ? [{ title: 'shared.product.excise', value: money(excise) }] : []),
  ...(deposit ? [{ title: 'shared.totals.deposit', value: money(deposit) }] : []),
  ...(delivery ? [{ title: 'shared.totals.shippingFee', value: money(delivery) }] : []),
  ...(tax ? [{ title: 'shared.totals.tax', value: money(tax) }] : []),
];
