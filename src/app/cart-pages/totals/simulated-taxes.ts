import type { CartValidationResult } from '#app/api/carts/types';

/** Amounts of an order simulation, in major units. */
export interface SimulatedTaxes {
  subtotalWithoutTax: number;
  discount: number;
  subtotalWithDiscount: number;
  totalWithTax: number;
  /** At the reduced and at the normal rate. */
  reducedTax: number;
  normalTax: number;
}

const reducedRates = ['2.10'];

/**
 * The rates come first, then the amounts in the same order; none where no tax is due. Nothing without a simulation that
 * has succeeded.
 */
export function readSimulatedTaxes(details: CartValidationResult): SimulatedTaxes | null {
  const { succeeded, validationTaxDetails } = details;
  if (!succeeded || details.totalWithTax === undefined) return null;
  const fields = validationTaxDetails.map(({ fieldValue }) => String(fieldValue));
  const count = fields.length / 2;
  const taxes = fields
    .slice(0, count)
    .map((rate, index) => ({ rate, amount: Number(fields[count + index]) }));
  const subtotal = details.subtotalWithoutTax ?? 0;
  const discount = details.discount ?? 0;
  return {
    subtotalWithoutTax: Math.round((subtotal + discount) * 100) / 100,
    discount,
    subtotalWithDiscount: subtotal,
    totalWithTax: details.totalWithTax,
    reducedTax: taxes.find(({ rate }) => reducedRates.includes(rate))?.amount ?? 0,
    normalTax: taxes.find(({ rate }) => !reducedRates.includes(rate))?.amount ?? 0,
  };
}
