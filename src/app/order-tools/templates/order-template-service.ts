import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, tap } from 'rxjs';
import { KavApiOrderTemplatesService } from '#app/api/order-templates/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { ordersTemplateDelete, ordersTemplateUpdate } from './actions';

/** Changes templates on the server, and then in the store. */
@Service()
export class OrderTemplateService {
  private readonly alertService = inject(AlertService);
  private readonly kavApiOrderTemplatesService = inject(KavApiOrderTemplatesService);
  private readonly store = inject(Store);

  rename(template: OrderTemplate, name: string): Observable<unknown> {
    return this.kavApiOrderTemplatesService.renameOrderTemplate({ templateId: template.id, name }).pipe(
      tap(() => this.store.dispatch(ordersTemplateUpdate({ ...template, name }))),
      tellFailure(this.alertService),
    );
  }

  delete({ id }: OrderTemplate): Observable<unknown> {
    return this.kavApiOrderTemplatesService.deleteOrderTemplate(id).pipe(
      tap(() => this.store.dispatch(ordersTemplateDelete(id))),
      tellFailure(this.alertService),
    );
  }
}
