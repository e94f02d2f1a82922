/*
 * Checks carts before ordering and turns carts and offline lists into orders. Validation reads the
 * answered cart, whose items already carry their errors, and only rewrites these for the client.
 * Offline orders arrive as SKUs, so they are first translated into product ids and priced
 * contents, and are placed once all articles of an outlet are known.
 */
import { cartOperations, cartV2Operations } from '#app/api/carts/operations';
import type { Cart, CartValidationMessage, CartValidationResult, OfflineOrder } from '#app/api/carts/types';
import { answerCart, shopOf } from '../cart/answer.ts';
import { type Contents, writeContents } from '../cart/contents.ts';
import { settleLines } from '../cart/edit.ts';
import { unitsOf } from '../catalog/units.ts';
import { type Asked, minorUnits } from '../context.ts';
import { orderCart, placeOrder } from '../orders/place.ts';
import { type ApiRoute, on, Refusal } from '../routes.ts';
import { sayTo } from './settings.ts';

/**
 * Gives one message for each error, not for each item: an item with two errors appears twice under
 * the same name, and one without errors not at all.
 */
const messagesOf = (items: Cart['items']): CartValidationMessage[] =>
  items.flatMap(({ name = '', validationErrors }) =>
    validationErrors.map(({ errorCode }) => ({
      hasError: true,
      description: name,
      reason: name,
      reasonParameters: name,
      errorCode,
    })),
  );

function validateCart(request: Asked, preferredDeliveryDate?: string): CartValidationResult {
  const answered = answerCart(request);
  // The part of the cart that goes to checkout is judged where there is one, else the whole cart.
  const cart = answered.checkoutCart ?? answered;
  const newErrors = messagesOf(cart.items);
  const say = sayTo(request);
  const major = (amount: number) => amount / minorUnits(request.state);
  // Two texts in a fixed order, first the rate in percent and then the tax in major units. With
  // 100 minor units, a rate of 21 and a tax of 4200 give '21.00' and '42.00'.
  const taxes = [cart.taxPercentRate ?? 0, major(cart.taxTotal)].map((value) => value.toFixed(2));
  // The total includes tax: with 100 minor units, a total of 12100 and a tax of 2100 give 100
  // without and 121 with tax. An empty preferred date counts as none and falls back to the
  // estimated one.
  return {
    succeeded: cart.isValid,
    errorCodes: cart.isValid ? [] : ['CartValidationError'],
    errors: newErrors.map(({ description = '' }) => description),
    newErrors,
    warnings: [],
    preferredDeliveryDate: preferredDeliveryDate || cart.estimatedDeliveryDate.value,
    validationTaxDetails: cart.taxTotal ? taxes.map((fieldValue) => ({ fieldValue })) : [],
    // Unlike everywhere else, in major units.
    subtotalWithoutTax: major(cart.total - cart.taxTotal),
    totalWithTax: major(cart.total),
    discount: major(cart.discountTotal),
    plant: cart.items[0]?.supplierName ?? '',
    deliveryMethod: say('Truck'),
    paymentTerms: say('{} days', 14),
  };
}

/** What an offline order comes to, and which of its articles nobody knows. It names the store of all. */
function contentsOf(
  request: Asked,
  { items, storeId }: OfflineOrder,
): { contents: Contents; unknown: string[] } {
  const shop = shopOf(request);
  // An article can be a product or one of its units, and both are ordered by SKU, so they are
  // searched together. Products come before their own units, and the first match wins.
  const sellables = shop.products.flatMap((product) => [product, ...unitsOf(product)]);
  const idOf = (sku: string) => sellables.find((candidate) => candidate.sku === sku)?.id;
  // Unknown articles are dropped from the lines here and listed separately below, so the caller
  // has to look at that list before it uses the contents.
  const lines = items.flatMap(({ sku, quantity }) => {
    const productId = idOf(sku);
    return productId ? [{ productId, quantity }] : [];
  });
  const settled = settleLines(request, lines, []).map((line) => ({
    ...line,
    storeId: storeId ?? line.storeId,
  }));
  return {
    contents: writeContents(settled, undefined, [], shop),
    unknown: items.map(({ sku }) => sku).filter((sku) => !idOf(sku)),
  };
}

/** The server reads the whole list or none of it. */
function refuseIncomplete(orders: readonly OfflineOrder[]): void {
  const texts = orders.flatMap(({ orderRequests: { paymentMethod, purchaseOrderNumber } }) => [
    paymentMethod,
    purchaseOrderNumber,
  ]);
  // Only a missing or otherwise typed value is refused; an empty text is still a text and passes.
  if (!texts.every((text) => typeof text === 'string')) throw new Refusal(400);
}

export const checkoutRoutes: ApiRoute[] = [
  on(cartOperations.validateCart, (request) => validateCart(request, request.body.preferredDeliveryDate)),
  on(cartV2Operations.validateCartV2, (request) => {
    const { items } = answerCart(request);
    return request.body.map(({ purchaseOrderNumber = '', preferredDeliveryDate }) => {
      // The errors are split by purchase order number, and an entry without a number stands for
      // the items whose number is empty. A number that no item has yields no errors and so
      // succeeds.
      const newErrors = messagesOf(items.filter((item) => item.purchaseOrderNumber === purchaseOrderNumber));
      return { succeeded: !newErrors.length, purchaseOrderNumber, preferredDeliveryDate, newErrors };
    });
  }),
  on(cartOperations.createOrder, (request) => orderCart(request, request.body, false)),
  on(cartOperations.createOrders, (request) => orderCart(request, request.body, true)),
  on(cartOperations.processOrderOffline, (request) =>
    request.body.map(({ outletId, orders }) => {
      refuseIncomplete(orders);
      const outlet = request.account.user.contact?.outlets?.find(({ id }) => id === outletId);
      // All orders of the outlet are worked out before the first is placed. If the second of three
      // names an unknown article, the first must not have been placed already.
      const written = orders.map((order) => ({
        ...contentsOf(request, order),
        orderRequests: order.orderRequests,
        depotId: order.fulfillmentCenterId,
      }));
      const unknown = written.flatMap((order) => order.unknown);
      // A failure concerns this outlet alone, and the others in the list still get their own
      // result. An unknown outlet fails too, even if there is no article to name.
      if (!outlet || unknown.length) {
        return { outletId, succeeded: false, errors: unknown.map((sku) => `${sku} is unknown`) };
      }
      for (const { contents, orderRequests, depotId } of written) {
        placeOrder(request, outlet, contents, orderRequests, depotId);
      }
      return { outletId, succeeded: true };
    }),
  ),
];
