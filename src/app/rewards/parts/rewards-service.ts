import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import type {
  LoyaltyOperation,
  LoyaltyStatementQuery,
  RedemptionMechanic,
  RewardProduct,
  RewardsQuery,
} from '#app/api/loyalty/types';
import { KavApiVouchersService } from '#app/api/vouchers/client';
import type { EVoucher } from '#app/api/vouchers/types';
import { FeaturesService } from '#app/core/features/features-service';

/** More than any outlet has in its history, which comes as a whole. */
const everyOperation = 10_000;

/** What the rewards shop and the pages around it read. */
@Service()
export class RewardsService {
  private readonly features = inject(FeaturesService);
  private readonly loyaltyApi = inject(ApiLoyaltyService);
  private readonly vouchersApi = inject(KavApiVouchersService);

  getProducts(depot: FulfillmentCenter | null, isOwnOnly: boolean): Observable<RewardProduct[]> {
    return this.loyaltyApi.getCatalog(this.offerOf(depot, isOwnOnly)).pipe(map(({ products }) => products));
  }

  /** At the price of this moment. What has left the shop stays as it was: the server knows whether it can be had. */
  renewProduct(product: RewardProduct, depot: FulfillmentCenter | null): Observable<RewardProduct> {
    return this.loyaltyApi
      .getCatalogNow(this.offerOf(depot, false))
      .pipe(map(({ products }) => products.find(({ id }) => id === product.id) ?? product));
  }

  getMechanics(): Observable<RedemptionMechanic[]> {
    return this.loyaltyApi.getRedemptionMechanics();
  }

  getOperations(query: LoyaltyStatementQuery): Observable<LoyaltyOperation[]> {
    return this.loyaltyApi
      .getStatement({ ...query, take: everyOperation, skip: 0 })
      .pipe(map(({ operations }) => operations ?? []));
  }

  getVouchers(): Observable<EVoucher[]> {
    return this.vouchersApi.searchVoucherAsync({}).pipe(map(({ results }) => results ?? []));
  }

  private offerOf(depot: FulfillmentCenter | null, isOwnOnly: boolean): RewardsQuery {
    const { StoreIsRequiredForOutlet: isOfOutlet } = this.features;
    return { fulfillmentCenterId: isOfOutlet ? null : depot?.id, distributorProductsOnly: isOwnOnly };
  }
}
