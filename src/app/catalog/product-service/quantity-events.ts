/** How a quantity was changed. The analytics ask for it, and a cart that has not been read yet. */
export type AddMethod = 'plus button' | 'minus button' | 'inserted amount';

// What the quantity input emits. Quantities are in the unit in which the cart counts.

export interface AddToCartEvent {
  /** The product, or the chosen unit of measure. */
  productId?: string;
  quantity: number;
  addMethod?: AddMethod;
  /** The cart held some of it before, or the number was typed: for the analytics, that is no new product. */
  isCartUpdate?: boolean;
}

export interface ChangeQuantityEvent extends AddToCartEvent {
  id?: string;
  sku?: string;
}

export interface RemoveFromCartEvent {
  id?: string;
  productId?: string;
  quantity?: 0;
  addMethod?: AddMethod;
}
