import { get } from '#app/api/operation';
import type { AppSettings, AzureAdSettings, StoreSettings } from './types';

export const settingsOperations = {
  getSettings: get<AppSettings>('/storefrontapi/kav/settings'),
  getAzureAdSettings: get<AzureAdSettings>('/storefrontapi/kav/azure-ad-settings'),
  getStoreSettings: get<StoreSettings, string | null | undefined>('/storefrontapi/kav/store-settings', {
    query: ['fulfillmentCenterId'],
  }),
};
