import { inject, Service } from '@angular/core';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readRecord, StorageService } from '#app/core/storage/storage-service';

/** The depot that rewards come from. It says nothing about orders, whose depot stays in force beside it. */
@Service()
export class RewardsDepot {
  private readonly storageService = inject(StorageService);

  read(): FulfillmentCenter | null {
    return readRecord<FulfillmentCenter>(StorageKey.rewardsFulfillmentCenter, 'id');
  }

  choose(depot: FulfillmentCenter): void {
    this.storageService.setItem(StorageKey.rewardsFulfillmentCenter, depot);
  }

  /** The next visit chooses again. */
  forget(): void {
    this.storageService.removeItem(StorageKey.rewardsFulfillmentCenter);
  }
}
