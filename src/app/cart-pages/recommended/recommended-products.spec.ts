/*
 * Runs the component against a real store with the cart's read effects and a fake HTTP backend,
 * then counts the requests. It guards the rule that a change of quantity alone must not fetch
 * recommendations again.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Cart } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { CartReadEffects } from '#app/cart/store/read-effects';
import { AnalyticRouteService } from '#app/core/analytics/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { RecommendedProducts } from './recommended-products';

it('asks once for what goes with a cart, however often its quantities change', () => {
  const { http, store } = startStore(provideEffects(CartReadEffects), {
    provide: AnalyticRouteService,
    useValue: {},
  });
  store.dispatch(settingsFetched(settingsWith(FeatureName.EnableCrossSelling)));
  const fixture = TestBed.createComponent(RecommendedProducts);
  // Quantity 0 stands for an empty cart, which must ask for nothing. The step to 1 fills it and
  // asks; 2 and 3 leave it filled.
  for (const quantity of [0, 1, 2, 3]) {
    const items = quantity ? [{ productId: 'beer', quantity }] : [];
    store.dispatch(cartFetched({ id: 'cart-1', items } as unknown as Cart));
    fixture.detectChanges();
  }
  // Matching everything makes a surplus request of whatever kind fail the comparison with a single
  // one.
  const asked = http.match(() => true).map(({ request }) => request.body as unknown);
  expect(asked).toEqual([expect.objectContaining({ productsToMatch: ['beer'] })]);
});
