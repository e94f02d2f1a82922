import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/** The store that sells to the outlet: that of the chosen fulfilment centre. */
export const readStoreId = (): string | undefined =>
  readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter)?.storeId ??
  localStorage.getItem('storeId') ??
  undefined;
