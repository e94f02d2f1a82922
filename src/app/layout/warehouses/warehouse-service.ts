/*
 * Hands requests for fulfilment centres to the API client and returns its observable as it is; the
 * flag is passed along unchanged and is false unless the caller sets it.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiFulfillmentCentersService } from '#app/api/fulfillment-centers/client';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';

/** The fulfilment centres that serve the outlet. */
@Service()
export class WarehouseService {
  private readonly kavApiFulfillmentCentersService = inject(KavApiFulfillmentCentersService);

  getWarehouses(rewardCentersOnly = false): Observable<FulfillmentCenter[]> {
    return this.kavApiFulfillmentCentersService.getAllAvailableFulfillmentCenters(rewardCentersOnly);
  }
}
