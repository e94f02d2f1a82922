/*
 * Keeps in the store what the phone app says of itself. The action carries a whole description,
 * the reducer puts it in place of the old data and marks it as fetched, and the selector reads the
 * edition from it. Before the first action the data is an empty object, so the edition is
 * undefined.
 */
import { createAction, createFeature, createReducer, createSelector, on } from '@ngrx/store';
import type { DataSlice } from '#app/core/store/data-slice';
import { withPayload } from '#app/core/store/operators';

export const NativePlatform = { WEB: 0, ANDROID: 1, IOS: 2 } as const;
export type NativePlatform = (typeof NativePlatform)[keyof typeof NativePlatform];

/**
 * ZUB is 0, so compare an edition with undefined: a test for truth would take ZUB for no edition.
 */
export const MobileAppEdition = { ZUB: 0, QUORIN: 1, TESSALY: 2, VELMORS: 3 } as const;
export type MobileAppEdition = (typeof MobileAppEdition)[keyof typeof MobileAppEdition];

export interface NativeAppDetails {
  isMobileApp: boolean;
  platform: NativePlatform;
  packageName: string;
  /** The build number, not the version that people see. */
  appVersion: string;
  versionCode: number;
  mobileApp?: MobileAppEdition;
}

export const updateAppDetails = createAction('UPDATE_APP_DETAILS', withPayload<NativeAppDetails>);

export type NativeMobileAppState = Omit<DataSlice<Partial<NativeAppDetails>>, 'error'>;

const initialState: NativeMobileAppState = { pending: false, fetched: false, data: {} };

export const nativeAppReducer = createReducer(
  initialState,
  on(updateAppDetails, (state, { payload }): NativeMobileAppState => ({
    ...state,
    fetched: true,
    data: payload,
  })),
);

export const nativeAppFeature = createFeature({ name: 'nativeMobileAppState', reducer: nativeAppReducer });

export const selectMobileAppEdition = createSelector(
  nativeAppFeature.selectData,
  ({ mobileApp }) => mobileApp,
);
