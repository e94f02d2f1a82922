import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, map, Observable, of, switchMap } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { KavApiOrderTemplatesService } from '#app/api/order-templates/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { cachedPaths } from '#app/api/paths';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { failureTo } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { depotChosen } from '#app/depots/index';
import { ordersTemplatesError, ordersTemplatesFetched, ordersTemplatesPending } from './actions';
import { templatesFeature } from './reducer';

@Service()
export class OrderTemplatesEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly clearCache = inject(ClearCacheService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiOrderTemplatesService = inject(KavApiOrderTemplatesService);
  private readonly storeService = inject(StoreService);

  readonly getOrdersTemplate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ordersTemplatesPending),
      switchMap(() =>
        this.read().pipe(
          map((templates) => ordersTemplatesFetched(templates)),
          tellFailure(this.alertService),
          failureTo((error) => ordersTemplatesError(error)),
        ),
      ),
    ),
  );

  /** They say what the depot has in stock, and the background worker keeps them for hours. */
  readonly depotChosen$ = createEffect(() =>
    this.actions$.pipe(
      ofType(depotChosen),
      switchMap(() =>
        this.clearCache.deleteCacheByAPIUrl([
          { dataGroupName: 'performance2', url: cachedPaths.orderTemplates },
        ]),
      ),
      map(() => this.storeService.getSelector(templatesFeature.selectTemplatesState)),
      filter(({ fetched, pending }) => fetched || pending),
      map(() => ordersTemplatesPending()),
    ),
  );

  /** The stock and prices of several suppliers change too often for a kept list. */
  private read(): Observable<OrderTemplate[]> {
    const { OrderTemplates, SplitOrdersBySuppliersWhenCheckout } = this.featuresService;
    if (!OrderTemplates) return of([]);
    return SplitOrdersBySuppliersWhenCheckout
      ? this.kavApiOrderTemplatesService.getOrderTemplatesNow()
      : this.kavApiOrderTemplatesService.getOrderTemplates();
  }
}
