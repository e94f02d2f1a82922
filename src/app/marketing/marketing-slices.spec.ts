/*
 * Drives the promotions and widgets slices through the store: the tests dispatch actions, answer
 * the requests from a fake HTTP backend and read the outcome through selectors. Each test begins
 * with settings but no depots, so a load that names no depot sends nothing until depotsArrive has
 * run, unless one store serves the whole outlet. Tests that name the depot in the action do not
 * need that step.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Promotion, PromotionProduct } from '#app/api/marketing/types';
import { cartFetched } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsChangeFfcId, settingsFetched } from '#app/core/settings/actions';
import { warehousesFetched } from '#app/depots/index';
import { settingsWith } from '../../testing/settings-with';
import { read, startStore } from '../../testing/store-test-bed';
import * as marketing from './index';
import { PromotionsEffects } from './promotions/effects';
import { WidgetsEffects } from './widgets/effects';
import { widgetsFeature } from './widgets/reducer';

const promotionsPath = '/storefrontapi/kav/marketing/promotions';
const promotion = (id: string, more: Partial<Promotion> = {}) =>
  ({ id, showOnStorefront: true, products: [], ...more }) as unknown as Promotion;

describe('marketing content', () => {
  let store: Store;
  let http: HttpTestingController;
  const shown = () => read(marketing.selectStorefrontPromotions).map(({ id }) => id);
  // expectOne throws unless exactly one such request is open, so a bare call of requestFor is an
  // assertion in itself.
  const requestFor = (depotId: string) =>
    http.expectOne(`${promotionsPath}?includeInvisiblePromotions=false&fulfillmentCenterId=${depotId}`);

  beforeEach(() => {
    ({ store, http } = startStore(provideEffects(PromotionsEffects, WidgetsEffects)));
    store.dispatch(settingsFetched(settingsWith()));
  });

  const depotsArrive = () =>
    store.dispatch(warehousesFetched(['north', 'south'].map((id) => ({ id }) as FulfillmentCenter)));

  // No depot has the id 'closed', so the second load falls back to north, which depotsArrive lists
  // first. That request goes out at once, as the depots are known by then.
  it('waits for the depots and asks for the chosen one, or the first when that is gone', () => {
    store.dispatch(settingsChangeFfcId('south'));
    store.dispatch(marketing.promotionsPending());
    http.expectNone(({ url }) => url === promotionsPath);
    depotsArrive();
    requestFor('south').flush([promotion('a'), promotion('b', { showOnStorefront: false })]);
    expect(shown()).toEqual(['a']);

    store.dispatch(settingsChangeFfcId('closed'));
    store.dispatch(marketing.promotionsPending());
    requestFor('north');
  });

  // The slot is stored with an empty id here. Its promotions must stay visible after north is
  // chosen, although no slot bears that id.
  it('asks for no depot where the outlet has one store for all', () => {
    store.dispatch(settingsFetched(settingsWith(FeatureName.StoreIsRequiredForOutlet)));
    store.dispatch(marketing.promotionsPending());
    http.expectOne(`${promotionsPath}?includeInvisiblePromotions=false`).flush([promotion('a')]);
    expect(shown()).toEqual(['a']);
    store.dispatch(settingsChangeFfcId('north'));
    expect(shown()).toEqual(['a']);
  });

  // Both actions run through one switchMap, so the second unsubscribes from the first request and
  // thereby cancels it.
  it('lets no late reply of the first load replace the depot chosen since', () => {
    depotsArrive();
    store.dispatch(marketing.promotionsPending());
    const first = requestFor('north');
    store.dispatch(settingsChangeFfcId('south'));
    store.dispatch(marketing.promotionsPendingFromDepot('south'));
    requestFor('south').flush([promotion('s')]);
    expect(first.cancelled).toBe(true);
    expect(shown()).toEqual(['s']);
  });

  // A failure must end the pending state but not the effect: the third load shows that the stream
  // still listens after the error.
  it('keeps the promotions of before when a load fails, and loads again', () => {
    store.dispatch(marketing.promotionsPendingFromDepot('north'));
    requestFor('north').flush([promotion('a')]);
    store.dispatch(marketing.promotionsPendingFromDepot('north'));
    requestFor('north').flush(null, { status: 500, statusText: 'Broken' });
    expect(shown()).toEqual(['a']);
    expect(read(marketing.selectPromotionsPending)).toBe(false);
    store.dispatch(marketing.promotionsPendingFromDepot('north'));
    requestFor('north').flush([promotion('b')]);
    expect(shown()).toEqual(['b']);
  });

  // Three lager earn one ale. With 5 in the cart, 5 % 3 leaves 2, so 3 - 2 = 1 completes the next
  // step; with 6 the rest is 0 and nothing is suggested.
  const reward = { productId: 'lager', quantity: 3, rewardProductId: 'ale', rewardProductQuantity: 1 };
  it.each<[string, Partial<PromotionProduct>[], Partial<LineItem>[], number[]]>([
    ['what completes the next step', [reward], [{ quantity: 5 }], [1]],
    ['nothing for a whole step', [reward], [{ quantity: 6 }], []],
    ['nothing for a gift', [reward], [{ quantity: 5, isGift: true }], []],
    ['nothing towards a discount', [{ ...reward, rewardDiscountAmount: 10 }], [{ quantity: 5 }], []],
    ['nothing when several products are needed', [reward, reward], [{ quantity: 5 }], []],
  ])('suggests %s', (_, products, lines, suggested) => {
    store.dispatch(marketing.promotionsPendingFromDepot('north'));
    requestFor('north').flush([promotion('a', { products: products as PromotionProduct[] })]);
    store.dispatch(cartFetched({ items: lines.map((line) => ({ productId: 'lager', ...line })) } as Cart));
    // Promotions without a suggestion are left out by the selector, so the cases that expect
    // nothing compare with an empty array.
    const suggestions = read(marketing.selectSuggestedPromotions).flatMap(
      (suggestion) => suggestion.products,
    );
    expect(suggestions.map(({ suggestedQuantity }) => suggestedQuantity)).toEqual(suggested);
  });

  // A quantity of 48 at 24 to the package makes 2 packages. Emptying the cart brings the number to
  // 0 without a new request for the widgets, so it has to be worked out from the cart and not
  // stored with the product.
  it('shows with the popular products how many packages the cart holds of them', () => {
    const popular = { type: 'KavPopularProductsWidget', products: [{ id: 'lager', quantity: 0 } as Product] };
    store.dispatch(cartFetched({ items: [{ productId: 'lager', quantity: 48, packageSize: 24 }] } as Cart));
    store.dispatch(marketing.widgetsPending());
    // A load that has only begun must not count as fetched.
    expect(read(widgetsFeature.selectFetched)).toBe(false);
    http
      .expectOne('/storefrontapi/kav/cms/home-page-widgets')
      .flush([{ language: 'cs-CZ', widgets: [popular] }]);
    expect(read(marketing.selectPopularProducts)?.[0]?.quantity).toBe(2);
    store.dispatch(cartFetched({ items: [] as LineItem[] } as Cart));
    expect(read(marketing.selectPopularProducts)?.[0]?.quantity).toBe(0);
  });
});
