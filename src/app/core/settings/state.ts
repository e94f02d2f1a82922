import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { AppSettings, Language, StoreSettings } from '#app/api/settings/types';
import { DataSlice } from '#app/core/store/data-slice';
import { isAppOnline } from './app-mode';

export interface StoreSettingsEntry {
  id: string;
  settings: StoreSettings;
}

/** The server's settings as they come, and what the client keeps beside them. */
export interface SettingsData extends AppSettings {
  /** The language in use; null until its texts are there. */
  currentLanguage: Language | null;
  isLanguagesLoaded: boolean;
  /** The account's own settings did not arrive: nobody knows what its switches say. */
  hasAccountFailed: boolean;
  enableEmailOrderNotifications: boolean;
  enableSmsOrderNotifications: boolean;
  /** The depot in force; without an id nobody knows one yet. `depots/current-depot.ts` alone writes it. */
  ffc: Pick<FulfillmentCenter, 'id'> & Partial<FulfillmentCenter>;
  settingsStore: StoreSettingsEntry[];
  /** They are those of the last depot, until the new one's arrive. */
  isStoreStale: boolean;
  online: boolean;
}

export type SettingsState = DataSlice<SettingsData, string>;

export const initialSettingsState: SettingsState = {
  pending: false,
  fetched: false,
  error: null,
  data: {
    environment: 'QA',
    applicationInsightsInstrumentationKey: '',
    phoneNumberFormats: [],
    availableLanguages: [],
    enableEmailOrderNotifications: false,
    enableSmsOrderNotifications: false,
    currentLanguage: null,
    isLanguagesLoaded: false,
    hasAccountFailed: false,
    dateFormat: '',
    features: [],
    opcoId: '',
    timeZoneId: '',
    storefrontVersion: '',
    themeVersion: '',
    iosDownloadLink: '',
    androidDownloadLink: '',
    enablePhoneNumberSelfRegistrationAsReferralCode: false,
    passwordOptions: {
      requireDigit: true,
      requireLowercase: true,
      requireNonAlphanumeric: false,
      requireUppercase: true,
      requiredLength: 8,
      requiredUniqueChars: 1,
    },
    ffc: { id: '' },
    settingsStore: [],
    isStoreStale: false,
    analytics: {
      googleAnalyticsTrackingId: '',
      googleAnalyticsTagManagerId: '',
      googleAnalyticsEnvironment: '',
    },
    online: isAppOnline(),
    support: {
      displayContactSupportEmail: false,
      displayContactSupportPhone: false,
      contactSupportEmail: '',
      contactSupportPhone: '',
    },
    isAnonymousUserOutletRegistrationEnabled: false,
    isGroupAccountOutletRegistrationEnabled: false,
    outletRegistrationFields: {
      anonymousUserFields: [],
      groupAccountFields: [],
      salesRepresentativeFields: [],
    },
    invalidateBrowserCache: false,
    cacheClearanceEffectiveTime: '',
    productRecommendationInterval: 0,
  },
};
