/*
 * Hands on the dashboard widgets from the CMS client as they come. Errors pass through too, so the
 * subscriber has to handle them.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiCmsService } from '#app/api/cms/client';
import type { DashboardItem } from '#app/api/cms/types';

/** Reads what the brewer offers beside ordering. */
@Service()
export class DashboardService {
  private readonly apiCmsService = inject(ApiCmsService);

  getDashboardItems(): Observable<DashboardItem[]> {
    return this.apiCmsService.getDashboardPageWidgets();
  }
}
