import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, Observable, of, switchMap } from 'rxjs';
import { KavApiOrderTemplatesService } from '#app/api/order-templates/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { failureTo } from '#app/core/store/operators';
import { ordersTemplatesError, ordersTemplatesFetched, ordersTemplatesPending } from './actions';

@Service()
export class OrderTemplatesEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiOrderTemplatesService = inject(KavApiOrderTemplatesService);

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

  /** The stock and prices of several suppliers change too often for a kept list. */
  private read(): Observable<OrderTemplate[]> {
    const { OrderTemplates, SplitOrdersBySuppliersWhenCheckout } = this.featuresService;
    if (!OrderTemplates) return of([]);
    return SplitOrdersBySuppliersWhenCheckout
      ? this.kavApiOrderTemplatesService.getOrderTemplatesNow()
      : this.kavApiOrderTemplatesService.getOrderTemplates();
  }
}
