import { get, post } from '#app/api/operation';
import type {
  LoyaltyStatement,
  LoyaltyStatementQuery,
  LoyaltySubscription,
  LoyaltySubscriptionChange,
  RedemptionMechanic,
  RedemptionWindowStatus,
  RewardProduct,
  RewardsQuery,
} from './types';

const loyalty = '/storefrontapi/kav/loyalty';

export const loyaltyOperations = {
  getStatement: get<LoyaltyStatement, LoyaltyStatementQuery>(`${loyalty}/statement`, {
    query: ['take', 'startDate', 'skip', 'operationType', 'endDate'],
  }),
  /** The balance, for whoever decides by it over points. */
  getStatementNow: get<LoyaltyStatement, LoyaltyStatementQuery>(`${loyalty}/statement`, {
    query: ['take', 'skip', 'operationType'],
    isLive: true,
  }),
  getCatalog: get<{ products: RewardProduct[] }, RewardsQuery>(`${loyalty}/catalog`, {
    query: ['fulfillmentCenterId', 'distributorProductsOnly'],
  }),
  /** The prices, for whoever spends points by them. */
  getCatalogNow: get<{ products: RewardProduct[] }, RewardsQuery>(`${loyalty}/catalog`, {
    query: ['fulfillmentCenterId', 'distributorProductsOnly'],
    isLive: true,
  }),
  getRedemptionMechanics: get<RedemptionMechanic[]>(`${loyalty}/redemption-mechanics`),
  getStatus: get<RedemptionWindowStatus, string | null | undefined>(`${loyalty}/status`, {
    query: ['fulfillmentCenterId'],
  }),
  /** The server refuses it to an outlet without a subscription. */
  getLoyaltySubscriptionByOuteltId: get<LoyaltySubscription, string>(`${loyalty}/subscription`, {
    query: ['outletid'],
  }),
  /** The server answers 1 when the change was made. */
  save: post<number, LoyaltySubscriptionChange>(`${loyalty}/subscription`, { body: true, reply: 'number' }),
};
