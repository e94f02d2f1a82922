/*
 * Describes the GET requests for application, Azure AD and store settings as data, from which the
 * client is built.
 */
import { get } from '#app/api/operation';
import type { AppSettings, AzureAdSettings, StoreSettings } from './types';

/**
 * Two operations read this path: one can name a fulfillmentCenterId, the other sets isLive.
 */
const storeSettings = '/storefrontapi/kav/store-settings';

export const settingsOperations = {
  getSettings: get<AppSettings>('/storefrontapi/kav/settings', { needs: ['features'] }),
  getAzureAdSettings: get<AzureAdSettings>('/storefrontapi/kav/azure-ad-settings'),
  getStoreSettings: get<StoreSettings, string | null | undefined>(storeSettings, {
    query: ['fulfillmentCenterId'],
  }),
  getStoreSettingsNow: get<StoreSettings>(storeSettings, { isLive: true }),
};
