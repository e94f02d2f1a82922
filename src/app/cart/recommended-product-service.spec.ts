import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { StoreSettings } from '#app/api/settings/types';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { depotInForce } from '../../testing/depot-in-force';
import { startStore } from '../../testing/store-test-bed';
import { RecommendedProductService } from './recommended-product-service';

describe('RecommendedProductService', () => {
  let store: Store;
  beforeEach(() => {
    localStorage.setItem('company_id', 'SEM/1');
    ({ store } = startStore());
  });

  it.each<[StoreSettings | undefined, string | null, string, number]>([
    [undefined, null, '0', 5],
    [{ recommendedProductsCount: 3 }, 'store-2', 'store-2', 3],
    [{}, 'store-2', 'store-2', 8],
  ])(
    'with the settings %j and a depot of %s asks for the store %s and shows %i',
    (settings, ofDepot, storeId, count) => {
      if (settings) store.dispatch(settingsStoreFetched([{ id: '', settings }]));
      if (ofDepot) store.dispatch(depotInForce('south', ofDepot));
      let shown: unknown[] = [];
      TestBed.inject(RecommendedProductService)
        .SearchRecommendedProducts([], true)
        .subscribe((products) => (shown = products));
      TestBed.inject(HttpTestingController)
        .expectOne(`/storefrontapi/kav/productrecommendation/evaluate/SEM%2F1/${storeId}`)
        .flush({ products: Array(8).fill({}) });
      expect(shown).toHaveLength(count);
    },
  );
});
