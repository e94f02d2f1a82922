/*
 * Builds the answers that list why an order was rejected or delivered in part, in each language of
 * the state's country, and keeps the texts for low ratings.
 */
import type { OrderStatusReasonSet } from '#app/api/orders/requests';
import { inEachLanguage } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import type { State } from '../state.ts';

export const lowRatingReasons = [
  'Delivered too late',
  'Goods damaged',
  'Products missing',
  'Unfriendly driver',
] as const satisfies Text[];

/**
 * The first call fixes the texts, the second reads the state. Codes count from R1 by position, so
 * moving a text changes its code.
 */
const reasonSets =
  (...reasons: Text[]) =>
  ({ state }: { state: State }): OrderStatusReasonSet[] =>
    inEachLanguage(state.country, (say) => ({
      orderStatusReasons: reasons.map((reason, index) => ({ text: say(reason), code: `R${index + 1}` })),
    }));

export const rejectionReasons = reasonSets('Goods damaged', 'Wrong products', 'Delivered too late');

export const partialDeliveryReasons = reasonSets('Products missing', 'Some goods damaged');
