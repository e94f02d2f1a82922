/*
 * Derives what the app reads from the settings slice, in layers: the feature's own selectors, then
 * one per member of `data`, then those that combine members. The store settings are found through
 * the depot's id, and the selectors built on them follow when either the list or the depot
 * changes.
 */
import { createSelector } from '@ngrx/store';
import type { StoreSettings } from '#app/api/settings/types';
import { settingsFeature } from './reducer';
import type { SettingsData } from './state';

export const selectSettingsFetched = settingsFeature.selectFetched;
export const selectSettingsError = settingsFeature.selectError;
export const selectSettingsData = settingsFeature.selectData;

/**
 * The reducer replaces `data` as a whole on many actions. Selecting one member keeps subscribers
 * quiet unless that member itself has changed.
 */
const field = <Key extends keyof SettingsData>(key: Key) =>
  createSelector(selectSettingsData, (data) => data[key]);

export const selectInstrumentationKey = field('applicationInsightsInstrumentationKey');
export const selectAvailableLanguages = field('availableLanguages');
export const selectCurrentLanguage = field('currentLanguage');
/**
 * Undefined while no language is in use yet.
 */
export const selectCurrentLanguageCode = createSelector(selectCurrentLanguage, (language) => language?.code);
export const selectFeatures = field('features');
export const selectStorefrontVersion = field('storefrontVersion');
export const selectBetaTesting = field('betaTesting');
export const selectPricingIndicatorIndexes = field('pricingIndicatorIndexes');
export const selectSupport = field('support');
/** Empty where the country does not show it. */
export const selectSupportPhone = createSelector(
  selectSupport,
  ({ displayContactSupportPhone, contactSupportPhone }) =>
    displayContactSupportPhone ? (contactSupportPhone?.trim() ?? '') : '',
);
/**
 * Follows the same rule as the phone number: an address that is hidden, missing or blank comes out
 * as an empty text, so one check is enough before showing it.
 */
export const selectSupportEmail = createSelector(
  selectSupport,
  ({ displayContactSupportEmail, contactSupportEmail }) =>
    displayContactSupportEmail ? (contactSupportEmail?.trim() ?? '') : '',
);
export const selectSkipDistributorSelection = field('skipDistributorSelection');
export const selectOnline = field('online');
export const selectStoreSettingsList = field('settingsStore');
export const selectIsStoreStale = field('isStoreStale');
export const selectFfc = field('ffc');
/**
 * An empty id means that no depot is known yet; `selectStoreSettings` then skips the search and
 * takes the first entry.
 */
export const selectFfcId = createSelector(selectFfc, (ffc) => ffc.id);

/** The current depot's settings. The list holds one entry without an id, hence the fall-back to the first. */
export const selectStoreSettings = createSelector(
  selectStoreSettingsList,
  selectFfcId,
  (entries, id) => ((id && entries.find((entry) => entry.id === id)) || entries[0])?.settings,
);

/**
 * The result is undefined until store settings have arrived, and also where the server leaves the
 * member out, so callers need a default for both.
 */
const storeField = <Key extends keyof StoreSettings>(key: Key) =>
  createSelector(selectStoreSettings, (settings) => settings?.[key]);

/** Some countries set it for all of them, others for each depot. */
export const selectListsCreditNotes = createSelector(
  selectSettingsData,
  selectStoreSettings,
  (settings, ofDepot) =>
    Boolean(settings.orderTypeFilterByCreditDebitNote || ofDepot?.orderTypeFilterByCreditDebitNote),
);

export const selectInactiveSessionTimeout = storeField('inactiveSessionTimeout');
export const selectCurrencyFormat = storeField('currencyFormat');
export const selectLoyaltyCurrencyFormat = storeField('loyaltyCurrencyFormat');
/**
 * Reads the first entry without looking at the depot's id; an empty list gives undefined.
 */
export const selectMinimumOrderQuantity = createSelector(
  selectStoreSettingsList,
  (entries) => entries[0]?.settings.minimumOrderQuantity,
);
