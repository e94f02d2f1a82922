import { provideEffects } from '@ngrx/effects';
import type { LineItem } from '#app/api/carts/types';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import * as templates from './actions';
import { OrderTemplatesEffects } from './effects';
import { orderTemplatesReducer } from './reducer';
import * as selectors from './selectors';

const template = (id: string, ...items: Partial<LineItem>[]) => ({ id, name: id, items }) as OrderTemplate;

function startTemplates(...features: FeatureName[]) {
  const { store, http } = startStore(
    { settings: settingsReducer, templates: orderTemplatesReducer },
    provideEffects(OrderTemplatesEffects),
  );
  store.dispatch(settingsFetched(settingsWith(...features)));
  return { store, http, ids: () => read(selectors.selectOrderTemplates).map(({ id }) => id) };
}

describe('order templates', () => {
  it('put the one changed last first, and forget the selection with a deleted one', () => {
    const { store, ids } = startTemplates();
    store.dispatch(templates.ordersTemplatesFetched([template('a'), template('b')]));
    store.dispatch(templates.ordersTemplateUpdate(template('b')));
    expect(ids()).toEqual(['b', 'a']);
    store.dispatch(templates.ordersTemplateUpdate(template('c')));
    expect(ids()).toEqual(['b', 'a', 'c']);
    store.dispatch(templates.ordersTemplateSelect(template('a')));
    store.dispatch(templates.ordersTemplateDelete('a'));
    expect(ids()).toEqual(['b', 'c']);
    expect(read(selectors.selectSelectedTemplateView)).toBeNull();
  });

  it('can be ordered while something is in stock, or when the centre shows the rest as well', () => {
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
    expect(valid()).toEqual([true, false, false]);
    const settings = { displayOutOfStockProductsInCustomersCatalog: true };
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    expect(valid()).toEqual([true, true, false]);
  });

  it('end loading where the country has none', () => {
    const { store } = startTemplates();
    store.dispatch(templates.ordersTemplatesPending());
    expect(read(selectors.selectTemplatesFetched)).toBe(true);
  });

  it.each<[FeatureName[], number[]]>([
    [[], [0.5, 0.33, 36]],
    [[FeatureName.UsePackagesWithCartsAndOrders], [12, 1, 36]],
  ])('show with the features %j the quantities %j', (features, quantities) => {
    const { store } = startTemplates(...features);
    const lines = [
      { quantity: 12, packageSize: 24, discountTotal: 5 },
      { quantity: 1, packageSize: 3, discountTotal: 2 },
      { quantity: 36, packageSize: 0, discountTotal: 0 },
    ];
    store.dispatch(templates.ordersTemplateSelect(template('a', ...lines)));
    const view = read(selectors.selectSelectedTemplateView);
    expect(view?.items.map(({ quantity }) => quantity)).toEqual(quantities);
    expect(view?.discountTotal).toBe(7);
  });
});
