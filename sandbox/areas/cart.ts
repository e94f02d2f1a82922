import { addDays } from 'date-fns';
import { cartOperations } from '#app/api/carts/operations';
import type { Cart } from '#app/api/carts/types';
import { answerCart, cartOf, isoDay } from '../cart/answer.ts';
import type { RedeemableCoupon, StoredCart } from '../cart/contents.ts';
import { addLines, renewPrices, replaceLines } from '../cart/edit.ts';
import type { Asked } from '../context.ts';
import { type ApiRoute, on } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';

export interface CartState {
  /** By outlet and store; by outlet alone where a cart holds the lines of several suppliers. */
  carts: Record<string, StoredCart>;
  createdCarts: number;
  createdLines: number;
  coupons: RedeemableCoupon[];
  minimumOrderTotal: number;
  /** What delivery costs below this total. */
  freeDelivery: { total: number; charge: number };
}

export const seedCart = (): CartState => ({
  carts: {
    'out-1/store-1': {
      id: 'cart-1',
      lines: [
        {
          id: 'l-1',
          productId: 'p-1',
          storeId: 'store-1',
          purchaseOrderNumber: '',
          quantity: 48,
          isSelected: true,
          seenPrice: 27000,
        },
      ],
    },
  },
  createdCarts: 1,
  createdLines: 1,
  coupons: [
    { code: 'TENOFF', header: '10% off', subHeader: 'On everything in the basket', percent: 10 },
    { code: 'WELCOME', header: '200 Kč off', subHeader: 'On your first order', amount: 20000 },
    {
      code: 'TERRACE',
      header: '5,000 Kč off',
      subHeader: 'For the opening of your terrace',
      amount: 500_000,
      from: 10_000_000,
      localizedPromotionDescription: 'For orders of 100,000 Kč and more.\nNot together with other coupons.',
    },
    ...Array.from({ length: 9 }, (_, index) => ({
      code: `WEEK${index + 21}`,
      header: `${(index + 1) * 50} Kč off`,
      subHeader: `In week ${index + 21}`,
      amount: (index + 1) * 5000,
      expirationDate: hoursFromNow((index + 1) * 7 * 24),
    })),
  ],
  minimumOrderTotal: 0,
  freeDelivery: { total: 0, charge: 5000 },
});

function setCoupon(request: Asked, code?: string): Cart {
  cartOf(request).couponCode = code;
  return answerCart(request);
}

export const cartRoutes: ApiRoute[] = [
  on(cartOperations.getCart, answerCart),
  on(cartOperations.replaceLineItems, (request) => replaceLines(request, request.body)),
  on(cartOperations.addLineItems, (request) => addLines(request, request.body)),
  on(cartOperations.removeAllLineItems, (request) => replaceLines(request, [])),
  on(cartOperations.removeLineItem, (request) =>
    replaceLines(
      request,
      cartOf(request).lines.filter(({ id }) => id !== request.path['itemId']),
    ),
  ),
  on(cartOperations.updateLineItem, (request) => renewPrices(request, [request.path['itemId'] ?? ''])),
  on(cartOperations.updateLineItems, (request) => renewPrices(request, request.body)),
  on(cartOperations.selectItems, (request) => {
    for (const line of cartOf(request).lines) line.isSelected = request.body.itemIds.includes(line.id);
    return answerCart(request);
  }),
  on(cartOperations.addCoupon, (request) => setCoupon(request, request.path['code'])),
  on(cartOperations.removeCoupon, (request) => {
    const { couponCode } = cartOf(request);
    return setCoupon(request, couponCode === request.path['code'] ? undefined : couponCode);
  }),
  on(cartOperations.removeAllCoupons, (request) => setCoupon(request)),
  on(cartOperations.getDeliveryDates, ({ query }) => {
    const preferred = query.get('preferredDeliveryDate');
    const first = preferred ? new Date(preferred) : addDays(new Date(), 1);
    return [0, 1, 4].map((days) => isoDay(addDays(first, days)));
  }),
];
