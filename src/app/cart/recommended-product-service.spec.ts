import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import type { StoreSettings } from '#app/api/settings/types';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { RecommendedProductService } from './recommended-product-service';

describe('RecommendedProductService', () => {
  beforeEach(() => {
    localStorage.setItem('company_id', 'SEM/1');
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ settings: settingsReducer }),
      ],
    });
  });

  it.each<[StoreSettings | undefined, string | null, string, number]>([
    [undefined, null, '0', 5],
    [{ recommendedProductsCount: 3 }, '{"storeId":"store-2"}', 'store-2', 3],
    [{}, '{"storeId":"store-2"}', 'store-2', 8],
  ])(
    'with the settings %j and the centre %s asks for the store %s and shows %i',
    (settings, center, storeId, count) => {
      if (settings) TestBed.inject(Store).dispatch(settingsStoreFetched([{ id: '', settings }]));
      if (center) localStorage.setItem('fulfillment_center', center);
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
