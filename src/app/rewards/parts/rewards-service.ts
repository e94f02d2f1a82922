import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import type { LoyaltyOperation, LoyaltyStatementQuery, RedemptionMechanic } from '#app/api/loyalty/types';
import { KavApiVouchersService } from '#app/api/vouchers/client';
import type { EVoucher } from '#app/api/vouchers/types';

/** More than any outlet has in its history, which comes as a whole. */
const everyOperation = 10_000;

/** What the pages around the rewards shop read. */
@Service()
export class RewardsService {
  private readonly loyaltyApi = inject(ApiLoyaltyService);
  private readonly vouchersApi = inject(KavApiVouchersService);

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
}
