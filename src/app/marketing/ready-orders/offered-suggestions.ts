import type { OrderSuggestion } from '#app/api/marketing/types';
import { StorageKey } from '#app/core/config/storage-key';

const remembered = 200;

const offered = (): string[] => localStorage.getItem(StorageKey.orderSuggestions)?.split(';') ?? [];

/** The suggestion, unless this device has offered it before. */
export const ifNew = (suggestion: OrderSuggestion | null): OrderSuggestion | null =>
  suggestion?.products?.length && !offered().includes(String(suggestion.id)) ? suggestion : null;

/** Once it is on the screen: one that arrives too late is offered on the next visit. */
export function rememberOffer({ id }: OrderSuggestion): void {
  localStorage.setItem(StorageKey.orderSuggestions, [...offered(), id].slice(-remembered).join(';'));
}
