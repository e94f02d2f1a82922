import type { OrderStatusReasonSet } from '#app/api/orders/requests';

export const lowRatingReasons = [
  'Late delivery',
  'Damaged goods',
  'Missing products',
  'Unfriendly driver',
].map((reason) => ({ reason }));

const reasonSets = (texts: Record<string, string[]>): OrderStatusReasonSet[] =>
  Object.entries(texts).map(([language, reasons]) => ({
    language,
    orderStatusReasons: reasons.map((text, index) => ({ text, code: `R${index + 1}` })),
  }));

export const rejectionReasons = reasonSets({
  'en-US': ['Goods damaged', 'Wrong products', 'Delivered too late'],
  'cs-CZ': ['Zboží je poškozené', 'Jiné zboží', 'Dodáno příliš pozdě'],
});

export const partialDeliveryReasons = reasonSets({
  'en-US': ['Products missing', 'Some goods damaged'],
  'cs-CZ': ['Část zboží chybí', 'Část zboží je poškozená'],
});
