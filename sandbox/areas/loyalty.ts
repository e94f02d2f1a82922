import { loyaltyOperations } from '#app/api/loyalty/operations';
import {
  type LoyaltyOperation,
  type LoyaltyStatement,
  LoyaltySubscriptionStatus,
  type RedemptionWindowStatus,
} from '#app/api/loyalty/types';
import { type ApiRoute, on, Refusal } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';

export interface LoyaltyState {
  /** The account without what follows from its operations. */
  loyaltyAccount: Omit<LoyaltyStatement, 'balance' | 'operations'>;
  /** The latest first. */
  pointsOperations: LoyaltyOperation[];
  redemptionWindow: RedemptionWindowStatus;
  /** Outlet id → product id. */
  loyaltySubscriptions: Record<string, string>;
}

export const seedLoyalty = (): LoyaltyState => ({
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
    { orderDate: hoursFromNow(-12 * 24), orderNumber: '', description: 'Set of glasses', amount: -300 },
    { orderDate: hoursFromNow(-45 * 24), orderNumber: 'CO1094', description: 'Order', amount: 900 },
  ],
  redemptionWindow: { isActive: true },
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

export const loyaltyRoutes: ApiRoute[] = [
  on(loyaltyOperations.getStatement, ({ state, query }) => readStatement(state, query)),
  on(loyaltyOperations.getStatus, ({ state }) => state.redemptionWindow),
  on(loyaltyOperations.getCatalog, () => ({ products: [] })),
  on(loyaltyOperations.getRedemptionMechanics, () => []),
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
