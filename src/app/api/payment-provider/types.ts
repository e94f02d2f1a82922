/** The outlet as a customer of the payment provider. */
export interface ProviderCustomer {
  success: boolean;
  popCustomerId?: string;
}

export interface PaymentCard {
  id: string;
  /** The brand. */
  scheme?: string;
  last_4_digits?: string;
  exp_month?: number;
  exp_year?: number;
}

export interface SavedCard {
  id: string;
  is_default: boolean;
  card: PaymentCard;
}

/** A card that was entered for one order has no id of its own. */
export type KnownCard = Pick<SavedCard, 'card'> & Partial<SavedCard>;

export interface SavedCardTokens {
  count: number;
  tokens: SavedCard[];
}

/** Either the token or the provider's reason for refusing the card. */
export interface NewCustomerToken {
  token?: { id: string };
  message?: string;
}

export type AuthorizationStatus = 'PreAuthorized' | 'PreAuthorizedFailed';
