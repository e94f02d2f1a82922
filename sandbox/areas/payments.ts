/*
 * Answers the app's calls about paying for orders and keeping cards, working on the payment part
 * of the shared state. Starting a payment notes the amount through beginPayment and replies in one
 * of three forms, depending on the chosen method. The later capture-status call finds the same
 * order and settles it through endPayment, which is handed the same startedAmounts. Card routes
 * work on one list per customer, and a card has to be in knownCards before it can be saved there.
 */
import { orderOperations } from '#app/api/orders/operations';
import type { ProcessOrderPaymentResult } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { paymentProviderOperations } from '#app/api/payment-provider/operations';
import type { PaymentCard, SavedCard } from '#app/api/payment-provider/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { type Asked, currentOutlet, minorUnits } from '../context.ts';
import type { Place } from '../countries/place.ts';
import { beginPayment, endPayment, type StartedAmounts } from '../payments/attempts.ts';
import { type ApiRequest, type ApiRoute, on } from '../routes.ts';
import type { SeedOptions } from '../state.ts';
import { findOrder } from './orders.ts';

/**
 * Most of these collections begin empty and are filled by requests, so what a route answers
 * depends on the calls before it.
 */
export interface PaymentsState {
  /** What the pilots of the digital payment can choose from. */
  pilotMethods: PaymentMethod[];
  /** By the outlet's id at the provider. */
  savedCards: Record<string, SavedCard[]>;
  /**
   * Looked up by card id, both when a card is shown and when it is turned into a saved token.
   */
  knownCards: Record<string, PaymentCard>;
  enteredCards: number;
  /**
   * Counts up with each direct card payment, so that repeated attempts on one order get different
   * outer ids.
   */
  startedPayments: number;
  /** Origin of the provider's pages. */
  paymentPages: string;
  /** The clients to which the provider's page leads back, by the number of the order. */
  payerOrigins: Record<string, string>;
  /**
   * Passed to beginPayment at the start of a payment and to endPayment at its end, so both have to
   * see the same object.
   */
  startedAmounts: StartedAmounts;
}

/**
 * The texts come from the place's own say, so the names of the methods are fixed in one language
 * when the state is seeded. Cash has no handling phase, which makes paymentPhaseOf give undefined
 * for it.
 */
export const seedPayments = ({ paymentPages = '' }: SeedOptions, { say }: Place): PaymentsState => ({
  pilotMethods: [
    {
      id: 'proj_1',
      code: 'Zar.Card',
      name: say('Card'),
      description: say('Visa, Mastercard or American Express'),
      paymentHandlingOrderPhase: 'Checkout',
    },
    {
      id: 'gw_1',
      code: 'Zar.AlternatePaymentMethod',
      name: say('Phone wallet'),
      description: say('You confirm the payment on your phone'),
      gatewayName: 'gateway-a',
      paymentHandlingOrderPhase: 'Checkout',
    },
    { id: 'cash', code: 'CASH ORDER', name: say('Cash on delivery') },
  ],
  savedCards: {},
  knownCards: {},
  enteredCards: 1,
  startedPayments: 0,
  paymentPages,
  payerOrigins: {},
  startedAmounts: {},
});

/**
 * The id in the path wins over the one in the query. A customer without cards gets an empty list
 * that is stored at once, so callers can push to or splice the result and the change stays in the
 * state.
 */
const cardsOf = ({ state, path, query }: ApiRequest<unknown>): SavedCard[] =>
  (state.savedCards[path['customerId'] ?? query.get('customerId') ?? ''] ??= []);

/** When the order is paid with this method: "Checkout", or any time after. */
export const paymentPhaseOf = ({ state }: Asked, code?: string | null): string | undefined =>
  [...state.pilotMethods, ...(state.storeSettings.paymentMethods ?? [])].find(
    (method) => method.code === code,
  )?.paymentHandlingOrderPhase;

/**
 * Shared by the routes for one order and for several; they differ in how they pick the order. The
 * amount is noted before the method is looked at, so all three kinds of reply have a started
 * payment behind them.
 */
function startPayment(
  { state, query, headers }: ApiRequest<unknown>,
  order: Order,
): ProcessOrderPaymentResult {
  // The order number becomes one segment of the path, so it is encoded in case it holds a slash or
  // other reserved characters.
  const page = `${state.paymentPages}/gateway/${encodeURIComponent(order.number)}`;
  state.payerOrigins[order.number] = String(headers['origin']);
  // The query gives the amount in major units: 12.5 with 100 minor units becomes 1250.
  const part = Number(query.get('amount')) * minorUnits(state);
  // Rounding removes fractions left by the multiplication. A missing amount counts as 0 and an
  // unreadable one as NaN, and both reach beginPayment as undefined, meaning that no part was
  // named.
  beginPayment(order, state.startedAmounts, Math.round(part) || undefined);
  // A card payment answers with an id, the alternate method with HTML whose script moves the
  // browser on, and other codes, or none, with a plain redirect to the same page.
  switch (query.get('selectedPaymentCode')) {
    case 'Zar.Card':
      return { isSuccess: true, outerId: `iv_${++state.startedPayments}_${order.number}` };
    case 'Zar.AlternatePaymentMethod':
      return { isSuccess: true, htmlForm: `<p>One moment</p><script>location.href = '${page}';</script>` };
    default:
      return { isSuccess: true, redirectUrl: page };
  }
}

export const paymentRoutes: ApiRoute[] = [
  on(orderOperations.processOrderPayment, (request) =>
    startPayment(request, findOrder(request, request.query.get('orderNumber') ?? '')),
  ),
  on(orderOperations.processOrdersPayment, (request) => {
    // No order number is read here: the first order in the list is the one paid, and an empty list
    // gives an unsuccessful reply instead of an error.
    const [latest] = request.state.orders;
    return latest ? startPayment(request, latest) : { isSuccess: false };
  }),
  on(paymentProviderOperations.getPaymentMethod, ({ state }) => state.pilotMethods),
  on(paymentProviderOperations.createPopCustomer, (request) => {
    const popCustomerId = `cust_${currentOutlet(request).id}`;
    const { contact, outlet } = request.account.user;
    // The account can hold its outlet in two places, and both get the id so that they agree.
    // Either may be missing.
    for (const own of [contact?.outlet, outlet]) if (own) own.popCustomerId = popCustomerId;
    return { success: true, popCustomerId };
  }),
  on(paymentProviderOperations.getCustomerTokens, (request) => {
    const tokens = cardsOf(request);
    return { success: true, count: tokens.length, tokens };
  }),
  on(paymentProviderOperations.getCard, (request) => {
    const id = request.query.get('cardId') ?? '';
    // The request names a card but no customer, so the lists of all customers are searched. A card
    // that was not saved comes from knownCards, and an unknown one is answered with its bare id.
    const saved = Object.values(request.state.savedCards).flat();
    const found = saved.find(({ card }) => card.id === id);
    return found ?? { card: request.state.knownCards[id] ?? { id } };
  }),
  on(paymentProviderOperations.createCustomerToken, (request) => {
    // An unknown source is refused before any list is touched, so a failed call leaves the former
    // default in place.
    const card = request.state.knownCards[request.body.source];
    if (!card) return { message: 'Card refused' };
    const cards = cardsOf(request);
    const isDefault = request.query.get('isDefault') === 'true';
    // The old default has to give way before the new card is added, or two cards would be marked.
    if (isDefault) for (const other of cards) other.is_default = false;
    // The token's id follows from the card's: card_7 becomes tok_7.
    const token = { id: card.id.replace('card', 'tok'), is_default: isDefault, card };
    cards.push(token);
    return { token: { id: token.id } };
  }),
  on(paymentProviderOperations.assignCustomerToken, (request) => {
    // Going through the whole list sets the new default and clears the old one in the same pass.
    for (const card of cardsOf(request)) card.is_default = card.id === request.path['tokenId'];
    return { success: true };
  }),
  on(paymentProviderOperations.deletePopCardToken, (request) => {
    const cards = cardsOf(request);
    cards.splice(
      cards.findIndex(({ id }) => id === request.path['tokenId']),
      1,
    );
    return { success: true };
  }),
  on(paymentProviderOperations.updatePopCaptureStatus, (request) => {
    const order = findOrder(request, request.query.get('id') ?? '');
    // Any status other than PreAuthorized, a missing one included, ends the payment as cancelled.
    const isTaken = request.query.get('status') === 'PreAuthorized';
    endPayment(order, request.state.startedAmounts, isTaken ? 'Authorized' : 'Cancelled');
    return {};
  }),
];
