/*
 * Picks the depot for a read of promotions or insights, sends the request and returns the reply
 * together with the depot id it was made for, so that replies can be kept by depot. Both reads
 * take the same path: pick, request, wrap, time. An empty id means that no depot is named, and
 * goes to the client as null. The history and the document key pass straight through, without a
 * depot or a timing.
 */
import { inject, Service } from '@angular/core';
import { map, MonoTypeOperatorFunction, Observable, of, switchMap, tap } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import type { Promotion } from '#app/api/marketing/types';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import type { InsightSlot } from './insights/state';
import type { PromotionSlot } from './promotions/state';
import { KnownDepots } from '#app/depots/index';

/** Reads what the brewer advertises at one depot: the given one, or the current one. */
@Service()
export class MarketingService {
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiMarketingService = inject(KavApiMarketingService);
  private readonly knownDepots = inject(KnownDepots);
  private readonly telemetry = inject(AppInsightsService);

  /**
   * Invisible promotions are asked for only where PromotionSuggestions is on.
   */
  getPromotionsFromDepot(depotId?: string): Observable<PromotionSlot> {
    return this.pickDepot(depotId).pipe(
      switchMap((id) =>
        this.kavApiMarketingService
          .getPromotions({
            includeInvisiblePromotions: this.featuresService.PromotionSuggestions,
            fulfillmentCenterId: id || null,
          })
          .pipe(
            map((promotions) => ({ id, promotions })),
            this.timed(TelemetryEventName.PromotionsLoadingTime),
          ),
      ),
    );
  }

  getInsightsFromDepot(depotId?: string): Observable<InsightSlot> {
    return this.pickDepot(depotId).pipe(
      switchMap((id) =>
        this.kavApiMarketingService.getInsights({ fulfillmentCenterId: id || null }).pipe(
          map((insights) => ({ id, insights })),
          this.timed(TelemetryEventName.InsightsLoadingTime),
        ),
      ),
    );
  }

  /** What the outlet has taken part in. */
  getPromotionsHistory(includeInvisiblePromotions?: boolean): Observable<Promotion[]> {
    return this.kavApiMarketingService.getPromotionsHistory(includeInvisiblePromotions);
  }

  /** The key opens the protected documents of articles. */
  getDocumentKey(): Observable<string> {
    return this.kavApiMarketingService.getToken();
  }

  /** Empty where an outlet orders from one store only. */
  private pickDepot(wanted?: string): Observable<string> {
    // The order counts: a wanted depot wins even where one store serves the whole outlet, and only
    // the last branch depends on the known depots.
    if (wanted) return of(wanted);
    if (this.featuresService.StoreIsRequiredForOutlet) return of('');
    return this.knownDepots.forLoads().pipe(map((depot) => depot?.id ?? ''));
  }

  /** A load that fails has no time. */
  private timed<T>(name: TelemetryEventName): MonoTypeOperatorFunction<T> {
    // The clock starts when the request is subscribed to, so the time spent on finding the depot
    // is not counted. An error skips next, and the event is then not ended.
    return tap<T>({
      subscribe: () => this.telemetry.startTrackingEvent(name),
      next: () => this.telemetry.endTrackingEvent(name),
    });
  }
}
