import { createAction } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { AccountSettings, AppSettings, Language } from '#app/api/settings/types';
import { withPayload } from '#app/core/store/operators';
import type { StoreSettingsEntry } from './state';

export const settingsPending = createAction('SETTINGS_PENDING');
export const settingsFetched = createAction('SETTINGS_FETCHED', withPayload<AppSettings>);
export const settingsError = createAction('SETTINGS_ERROR', withPayload<string>);

export const settingsLanguagePending = createAction('SETTINGS_LANGUAGE_PENDING');
export const settingsLanguageFetched = createAction(
  'SETTINGS_LANGUAGE_FETCHED',
  withPayload<AccountSettings>,
);
export const settingsLanguageError = createAction('SETTINGS_LANGUAGE_ERROR');
export const settingsLanguageChange = createAction('SETTINGS_LANGUAGE_CHANGE', withPayload<Language>);
/** From now on the server words its replies in the language that the user has picked. */
export const settingsLanguageSaved = createAction('SETTINGS_LANGUAGE_SAVED');

export const settingsStorePending = createAction('SETTINGS_STORE_PENDING', (isOtherDepot = false) => ({
  isOtherDepot,
}));
export const settingsStoreFetched = createAction('SETTINGS_STORE_FETCHED', withPayload<StoreSettingsEntry[]>);
/** The store settings could not be read, even after several tries. */
export const settingsStoreError = createAction('SETTINGS_STORE_ERROR');

export type NotificationSwitches = Partial<
  Pick<AccountSettings, 'enableEmailOrderNotifications' | 'enableSmsOrderNotifications'>
>;
export const settingsUpdate = createAction('SETTINGS_UPDATE', withPayload<NotificationSwitches>);
/** The server refused the last update; the payload holds the values from before it. */
export const settingsUpdateUndone = createAction('SETTINGS_UPDATE_UNDONE', withPayload<NotificationSwitches>);

export const settingsToggleOnline = createAction('SETTINGS_TOGGLE_ONLINE', withPayload<boolean>);
export const settingsChangeFfcId = createAction(
  'SETTINGS_CHANGE_FFF_ID',
  (payload: string, depot?: FulfillmentCenter) => ({ payload, depot }),
);
