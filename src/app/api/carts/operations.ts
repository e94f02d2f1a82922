import { del, get, post, put } from '#app/api/operation';
import { orderTemplatesPath } from '#app/api/order-templates/operations';
import type { OrderTemplate } from '#app/api/order-templates/types';
import type {
  BonusPointsOrderRequest,
  BonusPointsOrderResponse,
  Cart,
  CartLineAddition,
  CartLineUpdate,
  CartValidationRequest,
  CartValidationResult,
  CreateOrderRequest,
  CreateOrderResponse,
  OfflineOrderResult,
  OfflineOutletOrders,
  PurchaseOrderValidationResult,
} from './types';

const cart = '/storefrontapi/kav/cart';

interface LinesRequest<Line> {
  languageCode?: string;
  isConsignment?: boolean;
  body: Line[];
}

interface OrderRequest {
  languageCode?: string;
  body: CreateOrderRequest;
}

export const cartOperations = {
  /** New quantities are sent with all lines of the answer, so that must be the server's. */
  getCart: get<Cart, string | undefined>(cart, { query: ['languageCode'], isLive: true }),
  updateCartComment: put<Cart, string>(`${cart}/comment`, { body: true }),
  saveCartAsTemplate: post<OrderTemplate, string>(`${cart}/template`, {
    query: ['name'],
    outdates: [orderTemplatesPath],
  }),
  addLineItems: post<Cart, LinesRequest<CartLineAddition>>(`${cart}/items`, {
    query: ['languageCode', 'isConsignment'],
    body: true,
  }),
  /** The lines take the place of all the lines that the cart has. */
  replaceLineItems: put<Cart, LinesRequest<CartLineUpdate>>(`${cart}/items`, {
    query: ['languageCode', 'isConsignment'],
    body: true,
  }),
  removeAllLineItems: del<Cart>(`${cart}/items`),
  processOrderOffline: put<OfflineOrderResult[], OfflineOutletOrders[]>(`${cart}/items/offline-order-queue`, {
    body: true,
  }),
  /** The line then has its present price. */
  updateLineItem: put<Cart, string>(`${cart}/items/{itemId}`),
  removeLineItem: del<Cart, string>(`${cart}/items/{itemId}`),
  updateLineItems: put<Cart, string[]>(`${cart}/items/bulk`, { body: true }),
  changeLineItemQuantity: put<Cart, { itemId: string; quantity: number; languageCode?: string }>(
    `${cart}/items/{itemId}/quantity/{quantity}`,
    { query: ['languageCode'] },
  ),
  addCoupon: put<Cart, string>(`${cart}/coupons/{code}`),
  removeCoupon: del<Cart, string>(`${cart}/coupons/{code}`),
  removeAllCoupons: del<Cart>(`${cart}/coupons`),
  getDeliveryDates: get<string[], string | undefined>(`${cart}/delivery-dates`, {
    query: ['preferredDeliveryDate'],
    isLive: true,
  }),
  validateCart: post<CartValidationResult, CartValidationRequest>(`${cart}/validate`, { body: true }),
  parseOfflineOrderMessage: post<unknown, unknown>(`${cart}/offline-order/parse`, { body: true }),
  createOfflineOrder: post<unknown, unknown>(`${cart}/offline-order`, { body: true }),
  createOrder: post<CreateOrderResponse, OrderRequest>(`${cart}/order`, {
    query: ['languageCode'],
    body: true,
  }),
  /** Selects these lines for the next order, and no others. */
  selectItems: put<Cart, { itemIds: string[] }>(`${cart}/items/select`, { body: true }),
  createOrders: post<CreateOrderResponse, OrderRequest>(`${cart}/orders`, {
    query: ['languageCode'],
    body: true,
  }),
  createBonusPointsOrder: post<BonusPointsOrderResponse, BonusPointsOrderRequest>(
    `${cart}/bonus-points-order`,
    { body: true },
  ),
};

export const cartV2Operations = {
  /** One result for each purchase-order number. */
  validateCartV2: post<PurchaseOrderValidationResult[], CartValidationRequest[]>(
    '/storefrontapi/kav/v2/cart/validate',
    { body: true },
  ),
};
