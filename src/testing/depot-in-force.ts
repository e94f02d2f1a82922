import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { settingsChangeFfcId } from '#app/core/settings/actions';

/** For tests of those who only ask who delivers. */
export const depotInForce = (id: string, storeId: string) =>
  settingsChangeFfcId(id, { id, storeId, name: id } as FulfillmentCenter);
