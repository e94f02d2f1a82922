/*
 * Checks how quantities of suggestions are converted, with an answer given by the test, and which
 * suggestion the text of an address opens.
 */
import { TestBed } from '@angular/core/testing';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { findSuggestion, OrderSuggestions } from './order-suggestions';

describe('order suggestions', () => {
  // The answer below has 2 packages of 24. Carts that count pieces get 2 × 24 = 48, and carts that
  // count packages keep the 2.
  it.each<[string, FeatureName[], number]>([
    ['pieces', [], 48],
    ['packages', [FeatureName.UsePackagesWithCartsAndOrders], 2],
  ])('come in packages, and count %s where carts do', (_, features, expected) => {
    const { http, store } = startStore();
    // Has to come before `getSuggestions`, which reads the feature when it is called and not when
    // the answer arrives.
    store.dispatch(settingsFetched(settingsWith(...features)));
    let quantity: number | undefined;
    TestBed.inject(OrderSuggestions)
      .getSuggestions()
      .subscribe(([week]) => (quantity = week?.items[0]?.quantity));
    http
      .expectOne('/storefrontapi/kav/order-suggestions')
      .flush([{ id: 's-1', name: 'Week 11', items: [{ sku: '1001', quantity: 2, packageSize: 24 }] }]);
    expect(quantity).toBe(expected);
  });

  it.each([
    ['1', 'Week 1'],
    ['12', 'Week 12'],
    ['week 12', 'Week 12'],
    ['easter', 'Easter, week 14'],
    ['99', 'Week 11'],
    [null, 'Week 11'],
  ])('are opened by an address that says %s at %s', (wanted, name) => {
    // Week 11 stands before Week 1 on purpose of the first case: a mere search for the text 1
    // would stop at Week 11. It is also the first of the list, which 99 and null fall back to.
    const names = ['Week 11', 'Week 12', 'Week 1', 'Easter, week 14'];
    const suggestions = names.map((each) => ({ name: each }) as OrderTemplate);
    expect(findSuggestion(suggestions, wanted)?.name).toBe(name);
  });
});
