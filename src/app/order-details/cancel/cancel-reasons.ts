import type { OrderStatusReasonSet } from '#app/api/orders/requests';

/** Those in the user's language, else the first that there are. */
export const reasonsIn = (sets: readonly OrderStatusReasonSet[], language?: string) =>
  (sets.find((set) => set.language === language) ?? sets[0])?.orderStatusReasons ?? [];

/** A comma parts the text from its code, so the text itself goes without. */
export const writeReason = (text: string, code?: string): string =>
  text.replaceAll(',', ' ') + (code === undefined ? '' : `,${code}`);
