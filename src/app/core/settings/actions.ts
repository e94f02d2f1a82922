import { createAction } from '@ngrx/store';
import type { AccountSettings, AppSettings, Language } from '#app/api/settings/types';
import type { StoreSettingsEntry } from './state';

export const SettingsActionType = {
  SETTINGS_PENDING: 'SETTINGS_PENDING',
  SETTINGS_FETCHED: 'SETTINGS_FETCHED',
  SETTINGS_ERROR: 'SETTINGS_ERROR',
  SETTINGS_LANGUAGE_PENDING: 'SETTINGS_LANGUAGE_PENDING',
  SETTINGS_LANGUAGE_FETCHED: 'SETTINGS_LANGUAGE_FETCHED',
  SETTINGS_LANGUAGE_CHANGE: 'SETTINGS_LANGUAGE_CHANGE',
  SETTINGS_USER_LANGUAGE_CLEAR: 'SETTINGS_USER_LANGUAGE_CLEAR',
  SETTINGS_STORE_PENDING: 'SETTINGS_STORE_PENDING',
  SETTINGS_STORE_FETCHED: 'SETTINGS_STORE_FETCHED',
  SETTINGS_STORE_ERROR: 'SETTINGS_STORE_ERROR',
  SETTINGS_UPDATE: 'SETTINGS_UPDATE',
  SETTINGS_UPDATE_UNDONE: 'SETTINGS_UPDATE_UNDONE',
  SETTINGS_TOGGLE_ONLINE: 'SETTINGS_TOGGLE_ONLINE',
  SETTINGS_CHANGE_FFF_ID: 'SETTINGS_CHANGE_FFF_ID',
} as const;

const Type = SettingsActionType;

export const settingsPending = createAction(Type.SETTINGS_PENDING);
export const settingsFetched = createAction(Type.SETTINGS_FETCHED, (payload: AppSettings) => ({ payload }));
export const settingsError = createAction(Type.SETTINGS_ERROR, (payload: string) => ({ payload }));

export const settingsLanguagePending = createAction(Type.SETTINGS_LANGUAGE_PENDING);
export const settingsLanguageFetched = createAction(
  Type.SETTINGS_LANGUAGE_FETCHED,
  (payload: AccountSettings) => ({ payload }),
);
export const settingsLanguageChange = createAction(Type.SETTINGS_LANGUAGE_CHANGE, (payload: Language) => ({
  payload,
}));
export const settingsUserLanguageClear = createAction(Type.SETTINGS_USER_LANGUAGE_CLEAR);

export const settingsStorePending = createAction(Type.SETTINGS_STORE_PENDING);
export const settingsStoreFetched = createAction(
  Type.SETTINGS_STORE_FETCHED,
  (payload: StoreSettingsEntry[]) => ({ payload }),
);
/** The store settings could not be read, even after several tries. */
export const settingsStoreError = createAction(Type.SETTINGS_STORE_ERROR);

export type NotificationSwitches = Partial<
  Pick<AccountSettings, 'enableEmailOrderNotifications' | 'enableSmsOrderNotifications'>
>;
export const settingsUpdate = createAction(Type.SETTINGS_UPDATE, (payload: NotificationSwitches) => ({
  payload,
}));
/** The server refused the last update; the payload holds the values from before it. */
export const settingsUpdateUndone = createAction(
  Type.SETTINGS_UPDATE_UNDONE,
  (payload: NotificationSwitches) => ({ payload }),
);

export const settingsToggleOnline = createAction(Type.SETTINGS_TOGGLE_ONLINE, (payload: boolean) => ({
  payload,
}));
export const settingsChangeFfcId = createAction(Type.SETTINGS_CHANGE_FFF_ID, (payload: string) => ({
  payload,
}));
