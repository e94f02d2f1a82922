import { createAction, createReducer, on } from '@ngrx/store';
import type { DataSlice } from '#app/core/store/data-slice';

export const NativePlatform = { WEB: 0, ANDROID: 1, IOS: 2 } as const;
export type NativePlatform = (typeof NativePlatform)[keyof typeof NativePlatform];

export interface NativeAppDetails {
  isMobileApp: boolean;
  platform: NativePlatform;
  packageName: string;
  /** The build number, not the version that people see. */
  appVersion: string;
  versionCode: number;
  /** The edition of the app. */
  mobileApp?: number;
}

export const NativeAppActionType = { UPDATE_APP_DETAILS: 'UPDATE_APP_DETAILS' } as const;

export const updateAppDetails = createAction(
  NativeAppActionType.UPDATE_APP_DETAILS,
  (payload: NativeAppDetails) => ({ payload }),
);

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
