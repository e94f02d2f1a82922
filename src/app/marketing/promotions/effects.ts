/*
 * Carries out the loads of promotions and order suggestions: it listens for the requesting
 * actions, calls the service or the API client, and answers with actions for the reducer. Errors
 * are handled inside the inner streams, so a failed request does not end the effect and later
 * actions are still served.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, EMPTY, map, switchMap } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import { depotChosen, depotTakenFromCart } from '#app/depots/index';
import { failureTo } from '#app/core/store/operators';
import { MarketingService } from '../marketing-service';
import * as promotions from './actions';
import { ifNew } from '../ready-orders/offered-suggestions';

@Service()
export class PromotionsEffects {
  private readonly actions$ = inject(Actions);
  private readonly kavApiMarketingService = inject(KavApiMarketingService);
  private readonly marketingService = inject(MarketingService);

  /** One handler for both loads: a late reply for the depot of before must not replace the newer one. */
  readonly PromotionsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(promotions.promotionsPending, promotions.promotionsPendingFromDepot),
      switchMap((action) =>
        this.marketingService.getPromotionsFromDepot('payload' in action ? action.payload : undefined).pipe(
          map((slot) =>
            action.type === promotions.promotionsPending.type
              ? promotions.promotionsFetched([slot])
              : promotions.promotionsFetchedFromDepot(slot),
          ),
          failureTo((error) => promotions.promotionsError(error)),
        ),
      ),
    ),
  );

  /**
   * Dispatches a request instead of loading by itself, so that the switchMap above drops a load
   * still running for the previous depot.
   */
  readonly depotChanged$ = createEffect(() =>
    this.actions$.pipe(
      ofType(depotChosen, depotTakenFromCart),
      map(({ payload: id }) => promotions.promotionsPendingFromDepot(id)),
    ),
  );

  /**
   * ifNew turns a suggestion without products, or one that this device remembers, into null, which
   * the reducer stores as nothing to offer.
   */
  readonly PromotionsGetOrderSuggestion$ = createEffect(() =>
    this.actions$.pipe(
      ofType(promotions.promotionsGetOrderSuggestions),
      switchMap(() =>
        this.kavApiMarketingService.getOrderSuggestionV2().pipe(
          map((suggestion) => promotions.promotionsGetOrderSuggestionsSuccess(ifNew(suggestion))),
          // Nobody has asked for a suggestion.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
}
