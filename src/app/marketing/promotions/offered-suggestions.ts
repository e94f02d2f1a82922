/*
 * Lets an order suggestion through unless local storage already holds its id, and notes the id in
 * the same step.
 */
import type { OrderSuggestion } from '#app/api/marketing/types';
import { StorageKey } from '#app/core/config/storage-key';

const remembered = 200;

/** The suggestion, unless this device has offered it before. */
export function offerOnce(suggestion: OrderSuggestion | null): OrderSuggestion | null {
  const offered = localStorage.getItem(StorageKey.orderSuggestions)?.split(';') ?? [];
  if (!suggestion?.products?.length || offered.includes(String(suggestion.id))) return null;
  // New ids go last, so the 201st pushes out the oldest, which may then be offered again.
  const latest = [...offered, suggestion.id].slice(-remembered);
  localStorage.setItem(StorageKey.orderSuggestions, latest.join(';'));
  return suggestion;
}
