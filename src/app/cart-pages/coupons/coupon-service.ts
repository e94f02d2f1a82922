/*
 * Hands the search criteria unchanged to the marketing API and returns its observable, so paging
 * and the handling of failures stay with the caller.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import type { CouponSearchCriteria, CouponSearchResult } from '#app/api/marketing/types';

/** Finds the coupons that the outlet may use now. */
@Service()
export class CouponService {
  private readonly marketingApi = inject(KavApiMarketingService);

  getCoupons(criteria: CouponSearchCriteria): Observable<CouponSearchResult> {
    return this.marketingApi.searchApplicableCoupons(criteria);
  }
}
