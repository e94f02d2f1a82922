import { routerReducer } from '@ngrx/router-store';
import { ActionReducer, ActionReducerMap } from '@ngrx/store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { authFeature } from '#app/core/auth-state/reducer';
import { cmsImagesFeature } from '#app/core/cms-images/cms-images';
import { nativeAppFeature } from '#app/core/device/native-app-state';
import { serverErrorFeature } from '#app/core/server-error/reducer';
import { settingsFeature } from '#app/core/settings/reducer';
import { slicesOf } from '#app/core/store/area-features';
import { modalsFeature } from '#app/ui/modals/store/reducer';

type State = Record<string, unknown>;

/** The slices that exist before anybody has signed in; those of the feature areas join them (app.features.ts). */
export const rootReducers: ActionReducerMap<State> = {
  router: routerReducer,
  ...slicesOf({
    slices: [
      serverErrorFeature,
      settingsFeature,
      authFeature,
      cmsImagesFeature,
      modalsFeature,
      nativeAppFeature,
    ],
    effects: [],
  }),
};

/** What a sign-out leaves alone; every other slice starts again from its initial state. */
const keptAtSignOut = ['router', settingsFeature.name, cmsImagesFeature.name];

export function logoutMetaReducer(reducer: ActionReducer<State>): ActionReducer<State> {
  return (state, action) => {
    if (!state || action.type !== authUserLogout.type) return reducer(state, action);
    const kept = Object.entries(state).filter(([slice]) => keptAtSignOut.includes(slice));
    return reducer(Object.fromEntries(kept), action);
  };
}
