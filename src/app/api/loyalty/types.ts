import type { Product } from '#app/api/catalog/types';

export interface LoyaltyOperation {
  orderDate: string;
  /** Empty when the operation belongs to no order. */
  orderNumber: string;
  description: string;
  /** Points: positive when earned, negative when spent. */
  amount: number;
}

/** The outlet's points account. */
export interface LoyaltyStatement {
  balance: number;
  contractStatus?: 'active' | 'cancelled' | 'blocked';
  /** Bronze, silver, gold or platinum; empty or "NULL" without one. */
  tier?: string;
  /** Absent or empty at the top tier. */
  nextTier?: string;
  currentTierPoints?: { min?: number; max?: number };
  nextTierPoints?: { min?: number };
  pointsEarnedInThisTierPeriod?: number;
  nextTierChangeDate?: string;
  operations?: LoyaltyOperation[];
}

export interface LoyaltyStatementQuery {
  skip?: number;
  /** 0 reads the account without its operations. */
  take?: number;
  /** Empty for all of them. */
  operationType?: '' | 'Crediting' | 'Debiting';
  startDate?: string;
  endDate?: string;
}

/** Says whether points can be spent now. */
export interface RedemptionWindowStatus {
  isActive: boolean;
  nextStartDate?: string;
}

/** A product that points are spent on. Its prices are points. */
export interface RewardProduct extends Product {
  /** "Topup" charges a mobile phone, "Voucher" comes by e-mail or to a phone; anything else is goods. */
  externalProductType?: string;
  /** A voucher that comes to a phone. */
  isRequiredAuthentication?: boolean;
}

export interface RewardsQuery {
  fulfillmentCenterId?: string | null;
  distributorProductsOnly: boolean;
}

export interface RedemptionMechanic {
  title: string;
  htmlContent: string;
}

/** The reward product that the outlet saves its points for. */
export interface LoyaltySubscription {
  productId: string;
}

export const LoyaltySubscriptionStatus = { Subscribed: 1, Unsubscribed: 2 } as const;

export interface LoyaltySubscriptionChange {
  productId: string;
  outletId: string;
  statusId: (typeof LoyaltySubscriptionStatus)[keyof typeof LoyaltySubscriptionStatus];
}
