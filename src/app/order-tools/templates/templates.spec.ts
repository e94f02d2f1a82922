/*
 * Checks the state of the order templates through its actions and selectors: first the list with
 * its loading status, then the template that is selected. The tests dispatch actions on a store
 * whose features startTemplates has set, and look at the outcome through read. Requests are
 * answered by hand, so a status can be seen both before and after the answer. Lines hold their
 * quantities in pieces while the view may show packages, which is why some checks compare what is
 * shown with what is ordered.
 */
import { provideEffects } from '@ngrx/effects';
import type { LineItem } from '#app/api/carts/types';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { depotChosen } from '#app/depots/index';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import * as templates from './actions';
import { OrderTemplatesEffects } from './effects';
import * as selectors from './selectors';

const template = (id: string, ...items: Partial<LineItem>[]) => ({ id, name: id, items }) as OrderTemplate;

/**
 * The settings go in before anything else, because the features decide whether templates are
 * requested and how quantities are shown.
 */
function startTemplates(...features: FeatureName[]) {
  const { store, http } = startStore(provideEffects(OrderTemplatesEffects));
  store.dispatch(settingsFetched(settingsWith(...features)));
  return { store, http, ids: () => read(selectors.selectOrderTemplates).map(({ id }) => id) };
}

describe('order templates', () => {
  it('put the one changed last first, and forget the selection with a deleted one', () => {
    const { store, ids } = startTemplates();
    store.dispatch(templates.ordersTemplatesFetched([template('a'), template('b')]));
    // Moves b to the front of a list that began with a.
    store.dispatch(templates.ordersTemplateUpdate(template('b')));
    expect(ids()).toEqual(['b', 'a']);
    // The list does not hold c yet, so it is added at the end and not at the front.
    store.dispatch(templates.ordersTemplateUpdate(template('c')));
    expect(ids()).toEqual(['b', 'a', 'c']);
    store.dispatch(templates.ordersTemplateSelect(template('a')));
    store.dispatch(templates.ordersTemplateDelete('a'));
    expect(ids()).toEqual(['b', 'c']);
    // The deleted template was the selected one, so the view has nothing left to show.
    expect(read(selectors.selectSelectedTemplateView)).toBeNull();
  });

  it('can be ordered while something is in stock, or when the depot shows the rest as well', () => {
    const { store, http } = startTemplates(
      FeatureName.OrderTemplates,
      FeatureName.AllowDistributorsToControlStoreSettings,
    );
    store.dispatch(templates.ordersTemplatesPending());
    http
      .expectOne('/storefrontapi/kav/order-templates')
      .flush([
        template('full', { isInStock: true }),
        template('sold out', { isInStock: false }),
        template('empty'),
      ]);
    const valid = () => read(selectors.selectOrderTemplates).map(({ isValid }) => isValid);
    // One line in stock is enough to make a template valid; the empty one has none.
    expect(valid()).toEqual([true, false, false]);
    const settings = { displayOutOfStockProductsInCustomersCatalog: true };
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    // With the setting on, the sold out line counts too, but the empty template still has nothing
    // to order.
    expect(valid()).toEqual([true, true, false]);
  });

  it('are read anew for another depot, whose stock they tell, once somebody has asked for them', async () => {
    const { store, http } = startTemplates(FeatureName.OrderTemplates);
    const path = '/storefrontapi/kav/order-templates';
    // Gives a delayed request the time to appear, without which expectNone would prove little.
    const settled = () => new Promise((done) => setTimeout(done));
    store.dispatch(depotChosen('south', true));
    await settled();
    // Nobody has asked for templates yet, so a change of depot costs no request.
    http.expectNone(path);
    store.dispatch(templates.ordersTemplatesPending());
    http.expectOne(path).flush([]);
    store.dispatch(depotChosen('north', true));
    await settled();
    // The second request comes from the change of depot alone, without another
    // ordersTemplatesPending.
    http.expectOne(path);
  });

  it('end loading where the country has none', () => {
    const { store } = startTemplates();
    store.dispatch(templates.ordersTemplatesPending());
    // No answer has been flushed: without the feature the status goes straight to loaded, so
    // nobody waits for ever.
    expect(read(selectors.selectTemplatesStatus)).toBe('loaded');
  });

  it('end loading also when the server fails, and can be asked for again', () => {
    const { store, http } = startTemplates(FeatureName.OrderTemplates);
    const status = () => read(selectors.selectTemplatesStatus);
    store.dispatch(templates.ordersTemplatesPending());
    expect(status()).toBe('loading');
    http.expectOne('/storefrontapi/kav/order-templates').flush(null, { status: 500, statusText: 'No' });
    expect(status()).toBe('failed');
    store.dispatch(templates.ordersTemplatesPending());
    // A failure is no final state; asking again leads back to loading.
    expect(status()).toBe('loading');
  });
});

describe('the selected template', () => {
  // The amounts are for the whole line and grow with the quantity: 24 pieces have an extended
  // price of 240, a discount of 48 and a deposit of 24.
  const line = (sku: string, quantity: number, packageSize: number, more: Partial<LineItem> = {}) => ({
    productId: sku,
    sku,
    quantity,
    packageSize,
    isInStock: true,
    extendedPrice: 10 * quantity,
    discountTotal: 2 * quantity,
    emptiesDepositTotal: quantity,
    taxPercentRate: 0.2,
    ...more,
  });
  const shown = () => read(selectors.selectSelectedTemplateView)?.items.map(({ quantity }) => quantity);
  // Joins product and pieces, so that one comparison shows a wrong quantity as well as a missing
  // line.
  const ordered = () =>
    read(selectors.selectOrderableTemplateLines).map(({ productId, quantity }) => `${productId}:${quantity}`);

  // Without the feature the pieces are divided by the package size and shown with two decimals at
  // most: 12 of 24 is 0.5, 1 of 3 is 0.33, and 1 of 200 is shown as 0 although it is still
  // ordered. A size of 0 cannot divide anything, so 36 stays 36. With the feature the pieces are
  // shown as they are.
  it.each<[FeatureName[], number[]]>([
    [[], [0.5, 0.33, 0, 36]],
    [[FeatureName.UsePackagesWithCartsAndOrders], [12, 1, 1, 36]],
  ])('shows with the features %j the quantities %j, and sends all it holds', (features, quantities) => {
    const { store } = startTemplates(...features);
    const lines = [line('half', 12, 24), line('third', 1, 3), line('bit', 1, 200), line('loose', 36, 0)];
    store.dispatch(templates.ordersTemplateSelect(template('a', ...lines)));
    expect(shown()).toEqual(quantities);
    expect(ordered()).toEqual(['half:12', 'third:1', 'bit:1', 'loose:36']);
  });

  it('takes other quantities for one order, with the amounts that follow from them', () => {
    const { store, ids } = startTemplates();
    // The same article comes from two stores, so a line can only be told by sku and storeId
    // together.
    const lines = [line('a', 24, 24, { storeId: 'north' }), line('a', 24, 24, { storeId: 'south' })];
    store.dispatch(templates.ordersTemplatesFetched([template('t', ...lines)]));
    store.dispatch(templates.ordersTemplateSelect(template('t', ...lines)));
    const change = (quantity: number) =>
      store.dispatch(templates.ordersTemplateChangeLine({ line: { sku: 'a', storeId: 'north' }, quantity }));
    change(0);
    // Zero keeps the line in view, where it can be raised again, but takes it out of the order.
    expect([shown(), ordered()]).toEqual([[0, 1], ['a:24']]);
    change(48);
    // 48 pieces in packages of 24 are shown as 2, and the line from the south is left alone.
    expect([shown(), ordered()]).toEqual([
      [2, 1],
      ['a:48', 'a:24'],
    ]);
    // 72 pieces: 12 each before discounts, a deposit of 1, and a fifth of the 10 that are left to pay.
    expect(read(selectors.selectSelectedTemplateView)).toMatchObject({
      subTotal: 864,
      emptiesDepositTotal: 72,
      taxTotal: 144,
      total: 1080,
    });
    // The update still carries the old 24 pieces. The new name is taken over, but the 48 chosen
    // for this order must survive.
    store.dispatch(templates.ordersTemplateUpdate({ ...template('t', ...lines), name: 'Monday' }));
    expect([ids(), shown()]).toEqual([['t'], [2, 1]]);
    expect(read(selectors.selectSelectedTemplateView)?.name).toBe('Monday');
  });

  it('adds up also what comes without a deposit or a discount', () => {
    const { store } = startTemplates();
    const wine = line('wine', 6, 6, { discountTotal: undefined, emptiesDepositTotal: undefined });
    store.dispatch(templates.ordersTemplateSelect(template('t', wine)));
    // An undefined amount added as it stands would turn the sum into NaN. Here 6 pieces at 10 make
    // 60, and a tax of a fifth adds 12.
    expect(read(selectors.selectSelectedTemplateView)).toMatchObject({ subTotal: 60, total: 72 });
  });

  it('leaves out gifts and what nobody can deliver', () => {
    const { store } = startTemplates(FeatureName.AllowDistributorsToControlStoreSettings);
    const lines = [
      line('beer', 24, 24),
      line('glass', 1, 1, { isGift: true }),
      line('sold out', 24, 24, { isInStock: false }),
      line('not yours', 24, 24, { isUnavailableForCustomers: true }),
    ];
    store.dispatch(templates.ordersTemplateSelect(template('a', ...lines)));
    expect(ordered()).toEqual(['beer:24']);
    const settings = { displayOutOfStockProductsInCustomersCatalog: true };
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    // The setting brings back what is sold out, while the gift and the line that is unavailable
    // for customers stay out.
    expect(ordered()).toEqual(['beer:24', 'sold out:24']);
  });
});
