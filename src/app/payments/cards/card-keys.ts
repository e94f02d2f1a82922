import type { KnownCard } from '#app/api/payment-provider/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/*
 * The card for the next order lies in the browser's storage, since entering one ends with a reload of the page.
 * Only the provider's ids of it, never its number.
 */

export function keepCard({ id, card }: KnownCard): void {
  localStorage.setItem(StorageKey.cardToken, card.id);
  if (id) localStorage.setItem(StorageKey.defaultTokenId, id);
  else localStorage.removeItem(StorageKey.defaultTokenId);
}

export function forgetCard(): void {
  localStorage.removeItem(StorageKey.cardToken);
  localStorage.removeItem(StorageKey.defaultTokenId);
}

/** A saved card goes before one that was entered for this order alone. */
export function keptCardToken(): string | null {
  const saved = localStorage.getItem(StorageKey.defaultTokenId);
  return saved && saved !== 'undefined' ? saved : localStorage.getItem(StorageKey.cardToken);
}

/** What is kept for another customer must neither be shown nor charged. */
export function keepOnlyCardsOf(customerId: string | null): void {
  if (readJson<string>(StorageKey.customerId) !== customerId) {
    forgetCard();
    for (const key of [StorageKey.cardSelect, StorageKey.lastUsedPaymentMethod]) {
      localStorage.removeItem(key);
    }
  }
  localStorage.setItem(StorageKey.customerId, JSON.stringify(customerId));
}
