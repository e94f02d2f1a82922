import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { map, Observable } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import { ApiDynamicAssociationsService, ApiProductRecommendation } from '#app/api/recommendations/client';
import type { ProductRecommendation } from '#app/api/recommendations/operations';
import { StorageKey } from '#app/core/config/storage-key';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { selectDepot } from '#app/depots/index';

const usualCount = 5;

@Service()
export class RecommendedProductService {
  private readonly apiProductRecommendation = inject(ApiProductRecommendation);
  private readonly apiDynamicAssociationsService = inject(ApiDynamicAssociationsService);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly depot = inject(Store).selectSignal(selectDepot);

  /** What is recommended to the outlet, or else what goes with the lines. */
  SearchRecommendedProducts(
    lines: Pick<LineItem, 'productId'>[],
    isForOutlet: boolean,
  ): Observable<Product[]> {
    if (!isForOutlet) {
      return this.apiDynamicAssociationsService.getRecomendedProductsByIds({
        group: 'Related Items',
        productsToMatch: lines.map(({ productId }) => productId),
      });
    }
    const settings = this.settings();
    const count = settings ? settings.recommendedProductsCount : usualCount;
    return this.getRecommendation().pipe(map(({ products }) => products.slice(0, count)));
  }

  /** What is recommended to the outlet, with the words that go with it. */
  getRecommendation(): Observable<ProductRecommendation> {
    return this.apiProductRecommendation.getRecomendedProductsByIds({
      outletOuterId: localStorage.getItem(StorageKey.outletExternalId) ?? '',
      storeId: this.depot()?.storeId ?? 0,
    });
  }
}
