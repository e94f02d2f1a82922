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
import { redemptionMechanics } from '../loyalty/mechanics.ts';
import { seedRewards } from '../loyalty/rewards.ts';
import { type ApiRequest, type ApiRoute, on, Refusal } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';

export interface LoyaltyState {
  /** The account without what follows from its operations. */
  loyaltyAccount: Omit<LoyaltyStatement, 'balance' | 'operations'>;
  /** The latest first. */
  pointsOperations: LoyaltyOperation[];
  redemptionWindow: RedemptionWindowStatus;
  /** What each centre that sends rewards offers. */
  rewards: Record<string, RewardProduct[]>;
  pointsOrders: (BonusPointsOrderRequest & { centerId?: string; storeId?: string })[];
  /** Outlet id → product id. */
  loyaltySubscriptions: Record<string, string>;
}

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
    { orderDate: hoursFromNow(-8 * 24), orderNumber: 'CO1097', description: 'Order', amount: 650 },
    { orderDate: hoursFromNow(-12 * 24), orderNumber: '', description: 'Set of glasses', amount: -180 },
    { orderDate: hoursFromNow(-24 * 24), orderNumber: 'CO1095', description: 'Reward', amount: -120 },
    { orderDate: hoursFromNow(-45 * 24), orderNumber: 'CO1094', description: 'Order', amount: 900 },
  ],
  redemptionWindow: { isActive: true },
  rewards: seedRewards(place),
  pointsOrders: [],
  loyaltySubscriptions: {},
});

function readStatement(state: LoyaltyState, query: URLSearchParams): LoyaltyStatement {
  const type = query.get('operationType');
  const start = query.get('startDate') ?? '';
  const end = query.get('endDate') ?? hoursFromNow(0);
  const skip = Number(query.get('skip') ?? 0);
  const operations = state.pointsOperations
    .filter(({ orderDate }) => orderDate >= start && orderDate <= end)
    .filter(({ amount }) => !type || type === (amount < 0 ? 'Debiting' : 'Crediting'));
  return {
    ...state.loyaltyAccount,
    balance: state.pointsOperations.reduce((sum, { amount }) => sum + amount, 0),
    operations: operations.slice(skip, skip + Number(query.get('take') ?? 0)),
  };
}

/** The centre of the cookies sends the reward, so an order that names another one is refused. */
function redeem({ state, body, cookies }: ApiRequest<BonusPointsOrderRequest>): BonusPointsOrderResponse {
  const centerId = cookies[CookieName.CURRENT_FULFILLMENT_CENTER];
  state.pointsOrders.push({ ...body, centerId, storeId: cookies[CookieName.CURRENT_STORE] });
  const product = state.rewards[centerId ?? '']?.find(({ id }) => id === body.productId);
  if (!product) return refusal('This distributor does not send this reward.');
  if (body.phoneNumber === '0900000001') return refusal('Unknown number', 'C1');
  if (body.phoneNumber === '0900000500') throw new Refusal(500);
  const { balance } = readStatement(state, new URLSearchParams());
  const cost = body.quantity * (product.salePrice || product.listPrice);
  if (cost > balance) return refusal('Not enough points');
  state.pointsOperations.unshift({
    orderDate: hoursFromNow(0),
    orderNumber: '',
    description: product.name,
    amount: -cost,
  });
  return { succeeded: true, balance: balance - cost, errors: [], errorCodes: [] };
}

const refusal = (error: string, ...errorCodes: string[]): BonusPointsOrderResponse => ({
  succeeded: false,
  errors: [error],
  errorCodes,
});

export const loyaltyRoutes: ApiRoute[] = [
  on(loyaltyOperations.getStatement, ({ state, query }) => readStatement(state, query)),
  on(loyaltyOperations.getStatus, ({ state }) => state.redemptionWindow),
  on(loyaltyOperations.getCatalog, ({ state, query }) => {
    const centerId = query.get('fulfillmentCenterId') ?? state.rewardsCenterIds[0] ?? '';
    const products = state.rewards[centerId] ?? [];
    const isOwnOnly = query.get('distributorProductsOnly') === 'true';
    return {
      products: isOwnOnly ? products.filter(({ externalProductType }) => !externalProductType) : products,
    };
  }),
  on(cartOperations.createBonusPointsOrder, redeem),
  on(loyaltyOperations.getRedemptionMechanics, () => redemptionMechanics),
  on(loyaltyOperations.getLoyaltySubscriptionByOuteltId, ({ state, query }) => {
    const productId = state.loyaltySubscriptions[query.get('outletid') ?? ''];
    if (!productId) throw new Refusal(404);
    return { productId };
  }),
  on(loyaltyOperations.save, ({ state, body }) => {
    if (body.statusId === LoyaltySubscriptionStatus.Subscribed) {
      state.loyaltySubscriptions[body.outletId] = body.productId;
    } else {
      delete state.loyaltySubscriptions[body.outletId];
    }
    return 1;
  }),
];
