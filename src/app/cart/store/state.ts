import type {
  Cart,
  CartLineUpdate,
  CartValidationMessage,
  CheckoutRemarks,
  CreateOrderResponse,
} from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import type { SavedCardTokens } from '#app/api/payment-provider/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';
import type { Purchase } from './purchase';

/** A new quantity of one line, in the unit in which the server counts; 0 removes it. */
export interface CartItemChange extends CartLineUpdate {
  /** Whose cart was open. */
  madeFor?: { outletId?: string; storeId?: string };
  /**
   * What the line has held for the user who changes it. When it holds something else by now, others have changed it,
   * and theirs stands. Without the list the quantity counts whatever the line holds.
   */
  seen?: readonly number[];
  /** No request has taken it along yet, so the server cannot hold this quantity for it. */
  wasNeverSent?: boolean;
  /** A number that was typed: so many, and not so many more. */
  isTyped?: boolean;
  /** Chosen by steps before anybody knew what the cart holds of it: it comes on top of that. */
  isOnTop?: boolean;
  /** An empty that was added with its package before the other packages in the cart were known. */
  comesWithPackages?: boolean;
  /** So that the product shows the quantity before the cart has a line for it; 0 where it has no packages. */
  packageSize?: number;
  /** Of a product that the cart lacks, so that it gets its line also without the server. */
  product?: ProductRecord;
}

export interface CartChangesBuffer {
  /** Wait for the next batch. */
  pending: readonly CartItemChange[];
  /** The batch that the server has not answered yet. */
  processing: readonly CartItemChange[];
  /** What was sent since the server's cart last took the place of the one on the screen. */
  changedItems: readonly CartItemChange[];
}

/** Lines that the next order takes, or leaves out. */
export interface LineTicks {
  itemIds: readonly string[];
  isSelected: boolean;
}

export interface CartData {
  cart: Cart;
  /** What the next order carries besides the cart. */
  remarks: CheckoutRemarks;
  /** To which the remarks belong; null while the cart is empty or unknown. */
  purchase: Purchase | null;
  changesBuffer: CartChangesBuffer;
}

/** Texts of a refused order, messages of a refused cart, or true when the cart could not be read. */
export type CartError = readonly string[] | readonly CartValidationMessage[] | true;

export interface CartState extends DataSlice<CartData, CartError> {
  /** How many carts were ordered or emptied before this one. */
  readonly cartsBefore: number;
  /** Those that the server has not answered yet. Whatever it says meanwhile, the lines stay as they were ticked. */
  readonly ticksUnderWay: readonly LineTicks[];
  readonly errorCodes: readonly string[] | null;
  /** The answer to an order whose promotion or discount has expired. */
  readonly promoError: CreateOrderResponse | readonly string[] | null;
  readonly shipmentMethod: { readonly validateDeliveryMethod: boolean };
  readonly isProductRecommederIsLoading: boolean;
  readonly popCustomerTokens: { readonly popCustomerTokens: SavedCardTokens };
}

const emptyCart: Cart = {
  id: '',
  outletId: '',
  outletOuterId: '',
  outletName: '',
  customerId: '',
  customerName: '',
  type: '',
  name: '',
  storeId: '',
  recentlyAddedItemId: '',
  isValid: true,
  items: [],
  validationErrors: [{ errorCode: '' }],
  itemsCount: 0,
  itemsQuantity: 0,
  itemsVolume: 0,
  totalVolume: null,
  subTotal: 0,
  extendedPriceTotal: 0,
  promotionalDiscountAmount: 0,
  couponDiscountAmount: 0,
  discountAmount: 0,
  discountTotal: 0,
  emptiesDepositTotal: 0,
  taxTotal: 0,
  taxType: '',
  taxPercentRate: null,
  total: 0,
  estimatedDeliveryDate: { value: '', formattedValue: '' },
  paymentMethod: null,
  purchaseOrderNumber: '',
  comment: '',
  coupons: [],
  recommendedProducts: [],
};

export const initialCartState: CartState = {
  ...initialSlice<CartData>({
    cart: emptyCart,
    remarks: { cartValidationMessages: [], comment: '', splitAlcoholicNonAlcoholicProducts: false },
    purchase: null,
    changesBuffer: { processing: [], pending: [], changedItems: [] },
  }),
  cartsBefore: 0,
  ticksUnderWay: [],
  errorCodes: null,
  promoError: null,
  shipmentMethod: { validateDeliveryMethod: false },
  isProductRecommederIsLoading: false,
  popCustomerTokens: { popCustomerTokens: { count: 0, tokens: [] } },
};
