/*
 * Seeds the carts with their coupons and answers the requests that edit a cart. The handlers find
 * the cart through the request, and those that change lines hand the wanted lines or ids to the
 * shared editing functions. Changes of selection and coupon are written to the cart here, and only
 * then is the answer made, so that it shows them.
 */
import { cartOperations } from '#app/api/carts/operations';
import type { Cart } from '#app/api/carts/types';
import { answerCart, cartOf } from '../cart/answer.ts';
import type { RedeemableCoupon, StoredCart } from '../cart/contents.ts';
import { addLines, renewPrices, replaceLines } from '../cart/edit.ts';
import type { Asked } from '../context.ts';
import { deliveryDays } from '../orders/delivery-days.ts';
import type { Place } from '../countries/place.ts';
import { type ApiRoute, on } from '../routes.ts';
import type { Objections } from '../cart/lines.ts';
import { hoursFromNow } from '../seeds.ts';

export interface CartState {
  /** By outlet and store; by outlet alone where a cart holds the lines of several suppliers. */
  carts: Record<string, StoredCart>;
  /**
   * Both counters are seeded with 1, in step with the ids cart-1 and l-1 that the seeded cart
   * already uses.
   */
  createdCarts: number;
  createdLines: number;
  coupons: RedeemableCoupon[];
  minimumOrderTotal: number;
  objections: Objections;
  /** What delivery costs below this total. */
  freeDelivery: { total: number; charge: number };
}

/**
 * Builds one coupon by percentage and the others by amount. WELCOME and the weekly ones set no
 * minimum; TERRACE has one in its from field, and its description is written from the same number,
 * so the two must change together.
 */
function seedCoupons({ price, say, writePrice }: Place): RedeemableCoupon[] {
  // Takes the amount once for both value and header, so that the text cannot differ from what is
  // taken off.
  const takingOff = (amount: number) => ({
    amount: price(amount),
    header: say('{} off', writePrice(amount)),
  });
  return [
    {
      code: 'TENOFF',
      header: say('{} off', '10%'),
      subHeader: say('On everything in the basket'),
      percent: 10,
    },
    { code: 'WELCOME', subHeader: say('On your first order'), ...takingOff(20000) },
    {
      code: 'TERRACE',
      subHeader: say('For the opening of your terrace'),
      ...takingOff(500_000),
      from: price(10_000_000),
      localizedPromotionDescription: say(
        'For orders of {} and more.\nNot together with other coupons.',
        writePrice(10_000_000),
      ),
    },
    ...Array.from({ length: 9 }, (_, index) => ({
      code: `WEEK${index + 21}`,
      subHeader: say('In week {}', index + 21),
      ...takingOff((index + 1) * 5000),
      expirationDate: hoursFromNow((index + 1) * 7 * 24),
    })),
  ];
}

/**
 * One outlet starts with a single line of 48 pieces, under a key made of outlet and store. The
 * charge for delivery is set, but the total it depends on is 0, so no cart total from 0 upwards
 * lies below it.
 */
export const seedCart = (place: Place): CartState => ({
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
          seenPrice: place.price(27000),
        },
      ],
    },
  },
  createdCarts: 1,
  createdLines: 1,
  coupons: seedCoupons(place),
  minimumOrderTotal: 0,
  objections: { cart: [], lines: {} },
  freeDelivery: { total: 0, charge: place.price(5000) },
});

/**
 * A cart has room for one code, so a new coupon takes the place of the old one, and calling this
 * without a code clears it.
 */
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
    // Sets each line both ways: a line whose id is not in the list loses its selection. With lines
    // l-1 and l-2, sending only l-2 deselects l-1.
    for (const line of cartOf(request).lines) line.isSelected = request.body.itemIds.includes(line.id);
    return answerCart(request);
  }),
  on(cartOperations.addCoupon, (request) => setCoupon(request, request.path['code'])),
  on(cartOperations.removeCoupon, (request) => {
    // Only the code that the cart holds can be removed. For another one the present code is
    // written back, so the cart stays as it was and is still returned.
    const { couponCode } = cartOf(request);
    return setCoupon(request, couponCode === request.path['code'] ? undefined : couponCode);
  }),
  on(cartOperations.removeAllCoupons, (request) => setCoupon(request)),
  on(cartOperations.getDeliveryDates, ({ query }) => {
    // An absent or empty date becomes undefined, since new Date on an empty text would give an
    // invalid date.
    const preferred = query.get('preferredDeliveryDate');
    return deliveryDays(preferred ? new Date(preferred) : undefined);
  }),
];
