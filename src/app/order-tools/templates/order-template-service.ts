/*
 * Saves, renames and deletes templates, also when the answer to a request gets lost. Each method
 * hands over the request, a fresh read of the list, and a test that tells from that list whether
 * the change took place. Renaming and deleting change the store only after that has settled, so
 * the store does not run ahead of the server. Saving leaves the store and the message about a
 * failure to the effects that call it.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, map, Observable, tap } from 'rxjs';
import { settleAsDone, settleOnce } from '#app/api/lost-answer';
import { KavApiOrderTemplatesService } from '#app/api/order-templates/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { ordersTemplateDelete, ordersTemplateUpdate } from './actions';

/** Changes templates on the server, and then in the store. */
@Service()
export class OrderTemplateService {
  private readonly alertService = inject(AlertService);
  private readonly kavApiOrderTemplatesService = inject(KavApiOrderTemplatesService);
  private readonly outletChoice = inject(OutletChoice);
  private readonly store = inject(Store);
  private readonly patience = tellDoubt(this.alertService);

  /** No two templates have the same name, so after a lost answer the name tells whether there is one. */
  save(name: string, saving: Observable<OrderTemplate>): Observable<OrderTemplate> {
    // Gives undefined when no template has the name, and `Boolean` below takes that as not saved.
    const saved = this.kavApiOrderTemplatesService
      .getOrderTemplatesNow()
      .pipe(map((templates) => templates.find((template) => template.name === name)));
    // The undefined is filtered out, so the stream can complete without a value. The caller has to
    // expect that.
    return settleAsDone(this.outletChoice.atOwn(saving), saved, Boolean, this.patience).pipe(
      filter((template) => template !== undefined),
    );
  }

  /**
   * The store gets the given template with its new name, not one read from the server.
   */
  rename(template: OrderTemplate, name: string): Observable<unknown> {
    const renaming = this.kavApiOrderTemplatesService.renameOrderTemplate({ templateId: template.id, name });
    const templates = this.kavApiOrderTemplatesService.getOrderTemplatesNow();
    // The name has to match as well, since the id is in the list before the renaming too.
    const isRenamed = (other: OrderTemplate) => other.id === template.id && other.name === name;
    return settleAsDone(
      this.outletChoice.atOwn(renaming),
      templates,
      (found) => found.some(isRenamed),
      this.patience,
    ).pipe(
      tap(() => this.store.dispatch(ordersTemplateUpdate({ ...template, name }))),
      tellFailure(this.alertService),
    );
  }

  /**
   * Here the proof is that the id is gone, so an empty list also counts as deleted.
   */
  delete({ id }: OrderTemplate): Observable<unknown> {
    const deletion = this.kavApiOrderTemplatesService.deleteOrderTemplate(id);
    const templates = this.kavApiOrderTemplatesService.getOrderTemplatesNow();
    return settleOnce(
      this.outletChoice.atOwn(deletion),
      templates,
      (left) => left.every((template) => template.id !== id),
      this.patience,
    ).pipe(
      tap(() => this.store.dispatch(ordersTemplateDelete(id))),
      tellFailure(this.alertService),
    );
  }
}
