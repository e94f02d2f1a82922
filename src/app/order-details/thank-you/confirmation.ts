import type { CountryRules } from '#app/core/country/country-rules';

export interface Confirmation {
  country: CountryRules;
  isPilot: boolean;
  /** One press has placed one order, and the server has not divided it. */
  isSingle: boolean;
  isDivided: boolean;
  /** Each number opens its order, so it stands in a list. */
  opensOrders: boolean;
  isPickup: boolean;
  /** Whoever comes back to the page later finds how far the order is. */
  isAccepted: boolean;
  /** The customer has not given the order a number of his own. */
  lacksPurchaseOrder: boolean;
}

const hasBadge = ({ country }: Confirmation): boolean => Boolean(country.hasBadgeForNewOrders);

type Sentence =
  'order-status-info' | 'order-status-info-no-status' | 'order-status-info-qel' | 'order-status-pickup-info';

/** The sentence with the number of the order. The first row that fits holds; null says nothing. */
const sentences: readonly [Sentence | null, (confirmation: Confirmation) => boolean | undefined][] = [
  [
    'order-status-info-no-status',
    (one) => one.country.hidesStatusFromPilots && one.isPilot && !one.isDivided,
  ],
  [null, ({ isSingle }) => !isSingle],
  [null, (one) => hasBadge(one) && one.isPilot],
  ['order-status-info-qel', (one) => one.country.hasPurchaseNumbers && !one.lacksPurchaseOrder],
  ['order-status-info', hasBadge],
  [null, ({ opensOrders }) => opensOrders],
  ['order-status-pickup-info', ({ isPickup }) => isPickup],
  ['order-status-info', () => true],
];

export function sentenceFor(confirmation: Confirmation): Sentence | null {
  const sentence = sentences.find(([, fits]) => fits(confirmation))?.[0] ?? null;
  // The order is no longer just with the distributor, and the badge says how far it is.
  const isOutdated = sentence === 'order-status-info' && confirmation.isAccepted;
  return isOutdated ? 'order-status-info-no-status' : sentence;
}

export const showsBadge = (one: Confirmation): boolean =>
  !one.isPilot && !one.isDivided && (hasBadge(one) || (one.isAccepted && one.isSingle));

/** Where the sentence does not name the orders, a list does. */
export const listsNumbers = (one: Confirmation): boolean =>
  one.isSingle
    ? one.opensOrders && !one.country.hasPurchaseNumbers && !hasBadge(one)
    : !one.country.hasPurchaseNumbers || one.isDivided;
