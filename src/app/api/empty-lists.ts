/** What screens count on in carts, orders and refusals. */
const lists = new Set([
  'coupons',
  'deliveries',
  'errorCodes',
  'errors',
  'items',
  'newErrors',
  'orderRelatedDocuments',
  'payments',
  'reasons',
  'shipments',
  'validationErrors',
  'validationWarnings',
  'warnings',
]);

/** The server writes null for some empty lists. Changes the reply itself, which nobody else has seen yet. */
export function fillEmptyLists(reply: unknown): void {
  if (typeof reply !== 'object' || !reply) return;
  const record = reply as Record<string, unknown>;
  for (const key in record) {
    if (record[key] === null && lists.has(key)) record[key] = [];
    else fillEmptyLists(record[key]);
  }
}
