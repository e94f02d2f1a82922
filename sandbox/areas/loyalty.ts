/*
 * Keeps a loyalty account, its point operations, the rewards of each depot and the subscriptions
 * of outlets, and lets a user spend points. The balance is not stored: readStatement adds it up
 * from the operations, so redeeming a reward only has to put a negative operation in front. The
 * depot for a redemption comes from the cookies, while the catalog takes it from the query.
 */
import { cartOperations } from '#app/api/carts/operations';
import type { BonusPointsOrderRequest, BonusPointsOrderResponse } from '#app/api/carts/types';
import { loyaltyOperations } from '#app/api/loyalty/operations';
import {
  type LoyaltyOperation,
  type LoyaltyStatement,
  LoyaltySubscriptionStatus,
  type RedemptionWindowStatus,
  type RewardProduct,
} from '#app/api/loyalty/types';
import { CookieName } from '#app/core/config/cookie-name';
import type { Place } from '../countries/place.ts';
import type { Text } from '../languages/texts.ts';
import { redemptionMechanics } from '../loyalty/mechanics.ts';
import { seedRewards } from '../loyalty/rewards.ts';
import { type ApiRequest, type ApiRoute, on, Refusal } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';
import { sayTo } from './settings.ts';

export interface LoyaltyState {
  /** The account without what follows from its operations. */
  loyaltyAccount: Omit<LoyaltyStatement, 'balance' | 'operations'>;
  /** The latest first. */
  pointsOperations: LoyaltyOperation[];
  /**
   * Served as it is by getStatus; redeem does not look at it.
   */
  redemptionWindow: RedemptionWindowStatus;
  /** What each depot that sends rewards offers. */
  rewards: Record<string, RewardProduct[]>;
  /**
   * Holds refused orders too, as redeem records an order before it checks it.
   */
  pointsOrders: (BonusPointsOrderRequest & { centerId?: string; storeId?: string })[];
  /** Outlet id → product id. */
  loyaltySubscriptions: Record<string, string>;
}

/**
 * A positive amount earns points and a negative one spends them.
 */
const operation = (
  { say }: Place,
  daysAgo: number,
  orderNumber: string,
  description: Text,
  amount: number,
): LoyaltyOperation => ({
  orderDate: hoursFromNow(-daysAgo * 24),
  orderNumber,
  description: say(description),
  amount,
});

/**
 * The operations add up to a balance of 650 - 180 - 120 + 900 = 1250, and the two earnings make
 * the 1550 points of the tier period.
 */
export const seedLoyalty = (place: Place): LoyaltyState => ({
  loyaltyAccount: {
    contractStatus: 'active',
    tier: 'SILVER',
    nextTier: 'GOLD',
    currentTierPoints: { min: 1000, max: 2999 },
    nextTierPoints: { min: 3000 },
    pointsEarnedInThisTierPeriod: 1550,
    nextTierChangeDate: hoursFromNow(60 * 24),
  },
  pointsOperations: [
    operation(place, 8, 'CO1097', 'Order', 650),
    operation(place, 12, '', 'Set of glasses', -180),
    operation(place, 24, 'CO1095', 'Reward', -120),
    operation(place, 45, 'CO1094', 'Order', 900),
  ],
  redemptionWindow: { isActive: true },
  rewards: seedRewards(place),
  pointsOrders: [],
  loyaltySubscriptions: {},
});

function readStatement(state: LoyaltyState, query: URLSearchParams): LoyaltyStatement {
  const type = query.get('operationType');
  // Dates are compared as text, so the bounds need the same format as the stored dates. Without a
  // start nothing is too early, and without an end the limit is now.
  const start = query.get('startDate') ?? '';
  const end = query.get('endDate') ?? hoursFromNow(0);
  const skip = Number(query.get('skip') ?? 0);
  const operations = state.pointsOperations
    .filter(({ orderDate }) => orderDate >= start && orderDate <= end)
    .filter(({ amount }) => !type || type === (amount < 0 ? 'Debiting' : 'Crediting'));
  // The balance counts all operations, whatever the filters, and only the list is filtered and
  // paged. Without a 'take' that list is empty.
  return {
    ...state.loyaltyAccount,
    balance: state.pointsOperations.reduce((sum, { amount }) => sum + amount, 0),
    operations: operations.slice(skip, skip + Number(query.get('take') ?? 0)),
  };
}

/** The depot of the cookies sends the reward, so an order that names another one is refused. */
function redeem(request: ApiRequest<BonusPointsOrderRequest>): BonusPointsOrderResponse {
  const { state, body, cookies } = request;
  const say = sayTo(request);
  const centerId = cookies[CookieName.CURRENT_FULFILLMENT_CENTER];
  state.pointsOrders.push({ ...body, centerId, storeId: cookies[CookieName.CURRENT_STORE] });
  const product = state.rewards[centerId ?? '']?.find(({ id }) => id === body.productId);
  if (!product) return refusal(say('This distributor does not send this reward.'));
  // Two phone numbers bring about failures on demand: this one gives a refusal with an error code,
  // the next a thrown Refusal with 500.
  if (body.phoneNumber === '0900000001') return refusal(say('Unknown number'), 'C1');
  if (body.phoneNumber === '0900000500') throw new Refusal(500);
  // An empty query is enough, as only the balance is needed.
  const { balance } = readStatement(state, new URLSearchParams());
  // A sale price of 0 or none falls back to the list price. Two rewards at 100 points cost 200 and
  // take a balance of 1250 to 1050.
  const cost = body.quantity * (product.salePrice || product.listPrice);
  // A cost equal to the balance still passes and leaves 0.
  if (cost > balance) return refusal(say('Not enough points'));
  // Goes in front to keep the latest operation first.
  state.pointsOperations.unshift({
    orderDate: hoursFromNow(0),
    orderNumber: '',
    description: product.name,
    amount: -cost,
  });
  // The balance was read before the new operation, so the cost is taken off here.
  return { succeeded: true, balance: balance - cost, errors: [], errorCodes: [] };
}

/**
 * Without codes the reply has an empty list of them.
 */
const refusal = (error: string, ...errorCodes: string[]): BonusPointsOrderResponse => ({
  succeeded: false,
  errors: [error],
  errorCodes,
});

export const loyaltyRoutes: ApiRoute[] = [
  on(loyaltyOperations.getStatement, ({ state, query }) => readStatement(state, query)),
  on(loyaltyOperations.getStatus, ({ state }) => state.redemptionWindow),
  on(loyaltyOperations.getCatalog, ({ state, query }) => {
    // The depot of the query goes first, then the first reward depot; one without rewards gives an
    // empty catalog.
    const centerId = query.get('fulfillmentCenterId') ?? state.rewardsCenterIds[0] ?? '';
    const products = state.rewards[centerId] ?? [];
    // Own products are those without an external product type.
    const isOwnOnly = query.get('distributorProductsOnly') === 'true';
    return {
      products: isOwnOnly ? products.filter(({ externalProductType }) => !externalProductType) : products,
    };
  }),
  on(cartOperations.createBonusPointsOrder, redeem),
  on(loyaltyOperations.getRedemptionMechanics, (request) => redemptionMechanics(sayTo(request))),
  on(loyaltyOperations.getLoyaltySubscriptionByOuteltId, ({ state, query }) => {
    const productId = state.loyaltySubscriptions[query.get('outletid') ?? ''];
    // An outlet without a subscription gets a 404, not an empty reply.
    if (!productId) throw new Refusal(404);
    return { productId };
  }),
  on(loyaltyOperations.save, ({ state, body }) => {
    if (body.statusId === LoyaltySubscriptionStatus.Subscribed) {
      // An outlet has one subscription at a time, so a new product replaces the earlier one.
      state.loyaltySubscriptions[body.outletId] = body.productId;
    } else {
      // Any status other than Subscribed ends the subscription; nothing happens if there was none.
      delete state.loyaltySubscriptions[body.outletId];
    }
    return 1;
  }),
];
