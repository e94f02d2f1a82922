import type { LineItem } from '#app/api/carts/types';
import type { OrderBrand } from '#app/api/orders/types';

/** A named list of cart lines that is kept for later orders. */
export interface OrderTemplate {
  id: string;
  name: string;
  items: LineItem[];
  subTotal: number;
  emptiesDepositTotal: number;
  taxTotal: number;
  total: number;

  // What the client derives after each read.
  discountTotal?: number;
  emptiesReturnTotal?: number;
  status?: string;
  brands?: OrderBrand[];
  displayedTotalAmount?: number;
  /** Whether it may be sent to the cart. */
  isValid?: boolean;
}
