import type { Product, ProductRecord } from '#app/api/catalog/types';
import type { Coupon } from '#app/api/marketing/types';
import type { DateValue, Order, Shipment } from '#app/api/orders/types';
import type { PaymentMethod } from '#app/api/settings/types';

/** Read by name and, for some codes, by position: the order of the keys is part of the format. */
export type ValidationParameters = Record<string, unknown>;

export interface CartValidationError {
  errorCode: string;
  parameters?: ValidationParameters;
}

export interface CartValidationWarning {
  warningCode: string;
  parameters?: ValidationParameters;
}

export interface CartCoupon {
  code: string;
  /** False for a code that the server refused. */
  appliedSuccessfully: boolean;
  couponDetail?: Coupon;
}

/** A cart line. Money is in minor units; quantities are in base units unless the cart counts packages. */
export interface LineItem extends ProductRecord {
  productId: string;
  packageSize: number;
  placedPrice: number;
  extendedPrice: number;
  discountAmount: number;
  discountTotal: number;
  emptiesDepositTotal: number;
  /** Added by a promotion; never sent back to the server. */
  isGift: boolean;
  isInStock: boolean;
  isUnavailableForCustomers: boolean;
  validationErrors: CartValidationError[];
  validationWarnings: CartValidationWarning[];
  supplierName?: string;
  /** Empty for an ordinary line; an absent one would count as a number. */
  purchaseOrderNumber?: string;
  /** In base units, also where `quantity` counts packages. */
  baseQuantity?: number;
  exciseTotal?: number;
  /** The discounts behind `discountTotal`. */
  discountDetails?: { discountRate: number; discountName: string }[];
  kavBackOrderAvailabilityDate?: string;
  /** Part of one: 0.21 for 21 per cent. */
  taxPercentRate?: number;
  unitVolume?: number;
  packageVolume?: number;
  totalVolume?: number;
}

/** The body that every cart operation answers with. */
export interface Cart {
  id: string;
  outletId: string;
  outletOuterId?: string;
  outletName: string;
  customerId?: string;
  customerName?: string;
  type?: string;
  name?: string;
  /** "bcs" locks the quantities. */
  orderType?: string;
  storeId: string;
  recentlyAddedItemId?: string;
  /** Whether the server takes an order of this cart. */
  isValid: boolean;
  items: LineItem[];
  validationErrors: CartValidationError[];
  validationWarnings?: CartValidationWarning[];
  itemsCount: number;
  itemsQuantity: number;
  itemsVolume?: number;
  totalVolume?: number | null;
  itemsWeight?: number;
  palletsQuantity?: number;
  hectoLiterPerOrder?: number;
  subTotal: number;
  extendedPriceTotal: number;
  promotionalDiscountAmount?: number;
  couponDiscountAmount: number;
  discountAmount?: number;
  discountTotal: number;
  emptiesDepositTotal: number;
  /** Paid back for the empties that the order returns. */
  emptiesReturnTotal?: number;
  exciseTotal?: number;
  fixedDeliveryCharge?: number;
  taxTotal: number;
  taxType?: string;
  /** In per cent. */
  taxPercentRate?: number | null;
  total: number;
  /** Place on the tiers of the pallet prices. */
  tierPriceIndicator?: number;
  estimatedDeliveryDate: DateValue;
  /** Code of the method that the server holds. */
  paymentMethod: string | null;
  /** The method that the person chose; kept by the client only. */
  selectedPaymentMethod?: PaymentMethod;
  purchaseOrderNumber?: string;
  comment?: string;
  /** Only the first one counts. */
  coupons: CartCoupon[];
  recommendedProducts?: Product[];
  shipments?: Shipment[];
  /** What the next order will hold, where the cart is split by supplier. */
  checkoutCart?: Cart;
}

/** The compiler alone knows it. */
declare const counted: unique symbol;
/**
 * A record whose quantity counts packages, as all screens do. The server mostly counts pieces, and a case holds 24 of
 * them: so the compiler tells the two apart, and lets nobody send a record that a screen shows.
 */
export type InPackages<Line> = Line & { readonly [counted]: 'packages' };
export interface AsServerCounts {
  readonly [counted]?: never;
}
/** Of an order: as the server counts it, until a list has it. */
export interface PerhapsInPackages {
  readonly [counted]?: 'packages';
}

/** One line of the list that takes the place of the cart's lines. */
export interface CartLineUpdate extends AsServerCounts {
  productId: string;
  quantity: number;
  packageTypeQel?: string;
  isSelected?: boolean;
  purchaseOrderNumber?: string | null;
  storeId?: string;
  isReturnableEmpty?: boolean;
}

/** With `updatePurchaseOrderNumber`, even an empty one, the line's quantity is set instead of raised. */
export interface CartLineAddition extends CartLineUpdate {
  updatePurchaseOrderNumber?: string;
}

/** All that the customer says about an order. Where that goes back into the cart, these go with it. */
export const remarkFields = [
  'purchaseOrderNumber',
  'comment',
  'receiverPhoneNumber',
  'preferredDeliveryDate',
  /** A `DeliveryMethod`, or empty. */
  'shipmentMethodCode',
  'invoiceType',
] as const;
export type RemarkField = (typeof remarkFields)[number];
export type CustomerRemarks = Partial<Record<RemarkField, string>>;

export interface CheckoutRemarks extends CustomerRemarks {
  cartValidationMessages?: string[];
  splitAlcoholicNonAlcoholicProducts?: boolean;
}

export interface PurchaseOrderEntry {
  purchaseOrderNumber: string;
  preferredDeliveryDate?: string;
  /** Whether an order is to be placed under the number. */
  orderStatus?: boolean;
  succeeded?: boolean;
}

export interface CreateOrderRequest extends CheckoutRemarks {
  paymentMethod?: string | null;
  purchaseOrders?: PurchaseOrderEntry[];
}

/** A refusal comes inside a successful reply. */
export interface CreateOrderResponse {
  succeeded: boolean;
  /** The answer to a single order. */
  order?: Order;
  /** The answer to several orders. */
  orders?: Order[];
  errorCodes?: string[];
  errors?: string[];
}

export interface CartValidationRequest {
  preferredDeliveryDate?: string;
  purchaseOrderNumber?: string;
}

export interface CartValidationMessage {
  /** The message blocks the order. */
  hasError?: boolean;
  description?: string;
  reason?: string;
  reasonParameters?: string;
  errorCode?: string;
}

/** The answer of the back office to a cart: whether it can be ordered, and with which taxes and date. */
export interface CartValidationResult {
  succeeded: boolean;
  errorCodes: string[];
  errors: string[];
  newErrors: CartValidationMessage[];
  warnings: string[];
  preferredDeliveryDate?: string;
  validationTaxDetails: { fieldValue: string | number }[];
  /** Prices of single packages, in major units. */
  items?: { sku: string; listPrice: number; discountAmount: number }[];
  subtotalWithoutTax?: number;
  totalWithTax?: number;
  discount?: number;
  plant?: string;
  deliveryMethod?: string;
  paymentTerms?: string;
}

export interface PurchaseOrderValidationResult {
  succeeded: boolean;
  purchaseOrderNumber: string;
  preferredDeliveryDate?: string;
  newErrors?: CartValidationMessage[];
}

/** Unlike one from the server's cart, an order placed without the network has to name both. */
export type OfflineOrderRequest = CreateOrderRequest & {
  paymentMethod: string;
  purchaseOrderNumber: string;
};

export interface OfflineOrder {
  offlineOrderId: number;
  items: { sku: string; quantity: number }[];
  storeId?: string;
  fulfillmentCenterId?: string;
  fulfillmentCenterName?: string;
  orderRequests: OfflineOrderRequest;
}

/** The orders that one outlet placed without the network. */
export interface OfflineOutletOrders {
  outletId: string;
  orders: OfflineOrder[];
}

export interface OfflineOrderResult {
  outletId: string;
  succeeded: boolean;
  /** Why not, where the server says so. */
  errors?: string[];
}

export interface BonusPointsOrderRequest {
  productId: string;
  quantity: number;
  /** For a mobile top-up. */
  phoneNumber?: string;
  carrier?: string;
}

export interface BonusPointsOrderResponse {
  succeeded: boolean;
  balance?: number;
  errors?: string[];
  errorCodes?: string[];
}
