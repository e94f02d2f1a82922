import type { PaymentMethod } from '#app/api/settings/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readRecord } from '#app/core/storage/storage-service';

/** The methods that go ways of their own. */
export const PaymentCode = {
  Card: 'Zar.Card',
  Gateway: 'Zar.AlternatePaymentMethod',
  Cash: 'CASH ORDER',
  /** The customer agrees to a check of his credit first. */
  Credit: '01',
  CardFields: 'Dlocal.ExpressCheckout',
} as const;

/** Chosen by itself when a card is known already. */
export const cardMethod: PaymentMethod = {
  code: PaymentCode.Card,
  name: 'Pay with card',
  description: 'Visa,Mastercard or AMEX',
  imageUrl: '',
  paymentHandlingOrderPhase: 'Checkout',
};

/** The provider knows the card under an older code too. */
export const isCard = (method?: PaymentMethod | null): boolean =>
  ['zar.card', 'pop.card'].includes(method?.code.toLowerCase() ?? '');

/** For the next order, or the next payment of an older one. */
export const rememberMethod = (method: PaymentMethod): void =>
  localStorage.setItem(StorageKey.lastUsedPaymentMethod, JSON.stringify(method));

export const lastUsedMethod = (): PaymentMethod | null =>
  readRecord<PaymentMethod>(StorageKey.lastUsedPaymentMethod, 'code');
