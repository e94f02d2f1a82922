import { inject, Service } from '@angular/core';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson, StorageService } from '#app/core/storage/storage-service';

/** The centre that rewards come from. It says nothing about orders, whose centre stays in force beside it. */
@Service()
export class RewardsCenter {
  private readonly storageService = inject(StorageService);

  read(): FulfillmentCenter | null {
    return readJson<FulfillmentCenter>(StorageKey.rewardsFulfillmentCenter);
  }

  choose(center: FulfillmentCenter): void {
    this.storageService.setItem(StorageKey.rewardsFulfillmentCenter, center);
  }

  /** The next visit chooses again. */
  forget(): void {
    this.storageService.removeItem(StorageKey.rewardsFulfillmentCenter);
    this.storageService.removeItem(StorageKey.redirectUrlRewardsFfc);
  }
}
