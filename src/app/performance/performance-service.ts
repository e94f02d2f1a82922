/*
 * Turns the area's questions into calls of two API clients and returns their observables as they
 * are. It keeps no answer, so callers hold what they read.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import type {
  OffInvoiceProgramList,
  OffInvoicePromotionDetails,
  OffInvoicePromotionList,
  OffInvoiceQuery,
} from '#app/api/marketing/off-invoice';
import { ApiSdipService } from '#app/api/sales-incentive/client';
import type { SdipStatistics } from '#app/api/sales-incentive/types';

/**
 * Taken from the query's type, so it follows the values that the query allows.
 */
export type TrackingStatus = OffInvoiceQuery['PromotionStatus'];

/** What the server counts of an outlet's incentives and promotions. */
@Service()
export class PerformanceService {
  private readonly incentives = inject(ApiSdipService);
  private readonly marketing = inject(KavApiMarketingService);

  /** Of this quarter. Both of its numbers come from one calendar. */
  readIncentive(outletId: string): Observable<SdipStatistics | null> {
    // One moment serves both numbers, so they can't fall on two sides of a new year. Months count
    // from 0: November is 10, and floor(10 / 3) + 1 is quarter 4. East of UTC, the first hours of
    // 1 January still belong to quarter 4 of the year before.
    const now = new Date();
    return this.incentives.getSdipStatistics({
      outletId,
      quarter: Math.floor(now.getUTCMonth() / 3) + 1,
      year: now.getUTCFullYear(),
    });
  }

  readPrograms(status: TrackingStatus): Observable<OffInvoiceProgramList> {
    return this.marketing.getOffInvoicePrograms({ PromotionStatus: status, ProgramId: '' });
  }

  readPromotions(status: TrackingStatus, programId: string): Observable<OffInvoicePromotionList> {
    return this.marketing.getOffInvoicePromotions({ PromotionStatus: status, ProgramId: programId });
  }

  readPromotion(promotionId: string, outletOuterId: string): Observable<OffInvoicePromotionDetails> {
    return this.marketing.getOffInvoicePromotionDetails({ promotionId, outletOuterId });
  }
}
