import { routerReducer, RouterReducerState } from '@ngrx/router-store';
import { Action, ActionReducer, ActionReducerMap } from '@ngrx/store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { AuthState } from '#app/core/auth-state/state';
import { CmsImagesState, cmsImagesReducer } from '#app/core/cms-images/cms-images';
import { nativeAppReducer, NativeMobileAppState } from '#app/core/device/native-app-state';
import { serverErrorReducer } from '#app/core/server-error/reducer';
import { ServerErrorState } from '#app/core/server-error/state';
import { settingsReducer } from '#app/core/settings/reducer';
import { SettingsState } from '#app/core/settings/state';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { ModalEntry } from '#app/ui/modals/store/state';

/** The slices that exist before anybody has signed in; those of the feature areas join them (app.features.ts). */
export interface RootState {
  router?: RouterReducerState;
  serverError: ServerErrorState;
  settings: SettingsState;
  auth: AuthState;
  cmsImages: CmsImagesState;
  modals: readonly ModalEntry[];
  nativeMobileAppState: NativeMobileAppState;
}

export const rootReducers: ActionReducerMap<RootState> = {
  router: routerReducer,
  serverError: serverErrorReducer,
  settings: settingsReducer,
  auth: authReducer,
  cmsImages: cmsImagesReducer,
  modals: modalsReducer,
  nativeMobileAppState: nativeAppReducer,
};

/** What a sign-out leaves alone; every other slice starts again from its initial state. */
const keptAtSignOut = ['router', 'settings', 'cmsImages'];

export function logoutMetaReducer(reducer: ActionReducer<RootState>): ActionReducer<RootState> {
  return (state, action: Action) => {
    if (state && action.type === authUserLogout.type) {
      const kept = Object.entries(state).filter(([slice]) => keptAtSignOut.includes(slice));
      return reducer(Object.fromEntries(kept) as unknown as RootState, action);
    }
    return reducer(state, action);
  };
}
