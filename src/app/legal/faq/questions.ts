/*
 * Passes the request for the questions on to the API client and keeps no copy; filtering by
 * language and handling errors stay with the caller.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiFaqService } from '#app/api/faq/client';
import type { FaqItem } from '#app/api/faq/types';

/** Frequently asked questions in all languages. */
@Service()
export class Questions {
  private readonly kavApiFaqService = inject(KavApiFaqService);

  load(): Observable<FaqItem[]> {
    return this.kavApiFaqService.getFaqItems();
  }
}
