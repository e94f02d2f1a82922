/*
 * Turns the settings actions into one slice, whose `data` object holds the country's settings, the
 * language, the depot with its store settings, and the online switch. Most cases merge a few
 * members into the former data, so whatever they don't name survives.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as settings from './actions';
import { initialSettingsState, SettingsData, SettingsState } from './state';

/**
 * Merges one level deep: a nested object such as `support` replaces the former one whole. `loaded`
 * also marks the slice as fetched, whereas the cases that spread `data` by themselves leave the
 * load flags as they were.
 */
const withData = (state: SettingsState, data: Partial<SettingsData>): SettingsState =>
  loaded(state, { ...state.data, ...data });

/**
 * Fresh country settings put `currentLanguage` back to null until `settingsLanguageChange` names
 * one. `isStoreStale` is sticky: once a request for another depot has raised it, a repeat without
 * `isOtherDepot` computes `undefined || true` and keeps it, until new store settings or a logout
 * lower it. A logout forgets the depot and its settings but keeps those of the country.
 */
export const settingsReducer = createReducer(
  initialSettingsState,
  on(settings.settingsPending, (state): SettingsState => loading(state)),
  on(settings.settingsFetched, (state, { payload }): SettingsState =>
    withData(state, { ...payload, currentLanguage: null }),
  ),
  on(settings.settingsError, (state, { payload }): SettingsState => failed(state, payload)),
  on(settings.settingsLanguagePending, (state): SettingsState => ({
    ...state,
    data: { ...state.data, isLanguagesLoaded: false, hasAccountFailed: false },
  })),
  on(settings.settingsLanguageError, (state): SettingsState => ({
    ...state,
    data: { ...state.data, hasAccountFailed: true },
  })),
  on(settings.settingsLanguageFetched, (state, { payload }): SettingsState =>
    withData(state, {
      availableLanguages: payload.availableLanguages,
      enableEmailOrderNotifications: payload.enableEmailOrderNotifications,
      enableSmsOrderNotifications: payload.enableSmsOrderNotifications,
      isLanguagesLoaded: true,
    }),
  ),
  on(settings.settingsLanguageChange, (state, { payload }): SettingsState =>
    withData(state, { currentLanguage: payload }),
  ),
  on(authUserLogout, (state): SettingsState => ({
    ...state,
    data: {
      ...state.data,
      isLanguagesLoaded: false,
      ffc: { id: '' },
      settingsStore: [],
      isStoreStale: false,
      online: true,
    },
  })),
  on(settings.settingsStorePending, (state, { isOtherDepot }): SettingsState => ({
    ...state,
    data: { ...state.data, isStoreStale: isOtherDepot || state.data.isStoreStale },
  })),
  on(settings.settingsStoreFetched, (state, { payload }): SettingsState =>
    withData(state, { settingsStore: payload, isStoreStale: false }),
  ),
  on(settings.settingsUpdate, settings.settingsUpdateUndone, (state, { payload }): SettingsState =>
    withData(state, payload),
  ),
  on(settings.settingsToggleOnline, (state, { payload }): SettingsState => ({
    ...state,
    data: { ...state.data, online: payload },
  })),
  on(settings.settingsChangeFfcId, (state, { payload, depot }): SettingsState =>
    withData(state, { ffc: depot ?? { id: payload } }),
  ),
);

/**
 * The generated selectors take their names from the state's members, as in `selectData`.
 */
export const settingsFeature = createFeature({ name: 'settings', reducer: settingsReducer });
