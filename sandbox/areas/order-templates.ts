/*
 * Stores order templates per outlet and turns them into priced answers, cart lines or suggestions.
 * A template holds only products and quantities; writeTemplate sends them through the cart's own
 * pricing each time one is shown. Carts and past orders become templates through saveTemplate,
 * while the routes that change, delete or order a template first go through findTemplate, which
 * ties it to the current outlet.
 */
import { cartOperations } from '#app/api/carts/operations';
import type { CartLineUpdate } from '#app/api/carts/types';
import { orderSuggestionOperations, orderTemplateOperations } from '#app/api/order-templates/operations';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { orderOperations } from '#app/api/orders/operations';
import { cartOf, shopOf } from '../cart/answer.ts';
import { writeContents } from '../cart/contents.ts';
import { addLines, replaceLines, settleLines } from '../cart/edit.ts';
import { type Asked, currentOutlet } from '../context.ts';
import type { Place } from '../countries/place.ts';
import { type ApiRequest, type ApiRoute, on, Refusal } from '../routes.ts';
import { findOrder, linesOf } from './orders.ts';
import { sayTo } from './settings.ts';

interface StoredTemplate {
  id: string;
  outletId: string;
  name: string;
  lines: CartLineUpdate[];
}

export interface OrderTemplatesState {
  templates: StoredTemplate[];
  /**
   * Counts the templates ever saved and does not go down on deletion, so an id is not given out
   * twice. It starts at 2 because the seed uses 't-1' and 't-2'; the next one is 't-3'.
   */
  savedTemplates: number;
}

export const seedOrderTemplates = ({ say }: Place): OrderTemplatesState => ({
  templates: [
    {
      id: 't-1',
      outletId: 'out-1',
      name: say('Weekly order'),
      lines: [
        { productId: 'p-2', quantity: 120 },
        { productId: 'p-3', quantity: 2 },
        { productId: 'p-6', quantity: 20 },
      ],
    },
    {
      id: 't-2',
      outletId: 'out-1',
      name: say('Half a crate'),
      lines: [
        { productId: 'p-4', quantity: 12 },
        { productId: 'p-20', quantity: 48 },
        // The product is out of stock.
        { productId: 'p-21', quantity: 24 },
      ],
    },
  ],
  savedTemplates: 2,
});

/** Templates keep no prices: their lines cost what they cost today. */
function writeTemplate(request: Asked, { id, name, lines }: StoredTemplate): OrderTemplate {
  // Line ids come from the position after settling: the second line of 't-1' becomes 't-1-2'. They
  // shift when a line before them goes, so they are no lasting keys.
  const priced = settleLines(request, lines, []).map((line, index) => ({
    ...line,
    id: `${id}-${index + 1}`,
  }));
  const contents = writeContents(priced, undefined, [], shopOf(request));
  // Gifts that the pricing adds are not part of what was saved, so they stay out of the items.
  const items = contents.items.filter(({ isGift }) => !isGift);
  const { subTotal, emptiesDepositTotal, emptiesReturnTotal = 0, taxTotal } = contents;
  // With a subtotal of 1000, deposits of 200, returned empties of 50 and taxes of 150 the total is
  // 1300. The returns are included here only; the answer has no field of its own for them.
  const total = subTotal + emptiesDepositTotal - emptiesReturnTotal + taxTotal;
  return { id, name, items, subTotal, emptiesDepositTotal, taxTotal, total };
}

function saveTemplate(request: ApiRequest<unknown>, lines: CartLineUpdate[]): OrderTemplate {
  const { state, query } = request;
  // The lines are copied field by field, so later changes to the cart or order do not reach the
  // template, and prices or gift marks are left behind.
  const template = {
    id: `t-${++state.savedTemplates}`,
    outletId: currentOutlet(request).id,
    name: query.get('name') ?? '',
    lines: lines.map(({ productId, quantity, storeId }) => ({ productId, quantity, storeId })),
  };
  // Newest first, which is also the order in which getOrderTemplates lists them.
  state.templates.unshift(template);
  return writeTemplate(request, template);
}

function findTemplate(request: ApiRequest<unknown>): StoredTemplate {
  const outlet = currentOutlet(request);
  const template = request.state.templates.find(
    ({ id, outletId }) => id === request.path['templateId'] && outletId === outlet.id,
  );
  // A template of another outlet is refused just like an unknown id, even if the same user orders
  // for both.
  if (!template) throw new Refusal(404);
  return template;
}

/** What the outlet usually orders, once more. The amounts of these lines are right; their quantities are packages. */
const suggestions = [
  { week: 11, lines: { 'p-2': 40, 'p-3': 2 } },
  { week: 12, lines: { 'p-2': 60, 'p-2-lay': 20, 'p-6': 20, 'p-9': 24 } },
];

export const orderTemplateRoutes: ApiRoute[] = [
  on(orderSuggestionOperations.getOrderSuggestions, (request) =>
    suggestions.map(({ week, lines }, index) => {
      const wanted = Object.entries(lines).map(([productId, quantity]) => ({ productId, quantity }));
      const name = sayTo(request)('Week {}', week);
      const stored = { id: `suggestion-${index + 1}`, name, outletId: '', lines: wanted };
      const suggestion = writeTemplate(request, stored);
      const { countsPackages } = shopOf(request);
      // Where the shop does not count packages, 40 pieces in packages of 20 become 2. This comes
      // after pricing, because dividing earlier would price 2 pieces instead of 40.
      const items = suggestion.items.map((line) => ({
        ...line,
        quantity: countsPackages ? line.quantity : line.quantity / line.packageSize,
      }));
      return { ...suggestion, items };
    }),
  ),
  on(orderTemplateOperations.getOrderTemplates, (request) => {
    const { id } = currentOutlet(request);
    return request.state.templates
      .filter(({ outletId }) => outletId === id)
      .map((template) => writeTemplate(request, template));
  }),
  on(cartOperations.saveCartAsTemplate, (request) => saveTemplate(request, cartOf(request).lines)),
  on(orderOperations.saveOrderAsTemplate, (request) => saveTemplate(request, linesOf(findOrder(request)))),
  on(orderTemplateOperations.deleteOrderTemplate, (request) => {
    const template = findTemplate(request);
    request.state.templates = request.state.templates.filter((other) => other !== template);
    return {};
  }),
  on(orderTemplateOperations.renameOrderTemplate, (request) => {
    findTemplate(request).name = request.query.get('name') ?? '';
    return {};
  }),
  on(orderTemplateOperations.updateLineItems, (request) => {
    const template = findTemplate(request);
    // The new lines replace the old ones as a whole: a line that is not sent is gone, and so is
    // one with quantity 0. If none remains, the template stays, but empty.
    template.lines = request.body.filter(({ quantity }) => quantity > 0);
    return writeTemplate(request, template);
  }),
  on(orderTemplateOperations.addItemsToCart, (request) => addLines(request, findTemplate(request).lines)),
  on(orderTemplateOperations.replaceItemsInCart, (request) =>
    replaceLines(request, findTemplate(request).lines),
  ),
];
