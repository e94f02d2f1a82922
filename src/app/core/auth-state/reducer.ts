/*
 * Holds the signed-in user and the page loaded last. Each handler goes through withData, which
 * merges its part into the old data and marks the slice as fetched, so sign-out too leaves it
 * fetched, with the initial data.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import * as auth from './actions';
import { AuthData, AuthState, initialAuthState } from './state';

const withData = (state: AuthState, data: Partial<AuthData>): AuthState => ({
  ...state,
  pending: false,
  fetched: true,
  data: { ...state.data, ...data },
});

/**
 * Signing in empties loadedPage, so a page left from an earlier session is not mistaken for the
 * first one of this session.
 */
export const authReducer = createReducer(
  initialAuthState,
  on(auth.authUserLoginSuccess, (state, { payload }): AuthState =>
    withData(state, { ...payload, loggedIn: true, loadedPage: '' }),
  ),
  on(auth.authUserEdit, (state, { payload }): AuthState => withData(state, { user: payload })),
  on(auth.authUserLogout, (state): AuthState => withData(state, initialAuthState.data)),
  on(auth.authUserLoadedPage, (state, { payload }): AuthState => withData(state, { loadedPage: payload })),
  on(auth.authUserGetChildContactsSuccess, (state, { payload }): AuthState => {
    // A null user stays null, so a reply that arrives after sign-out brings nobody back.
    const { user } = state.data;
    return withData(state, { user: user && { ...user, childContactsSearchResult: payload } });
  }),
  on(auth.authUserUpdateTutorialhideFlag, (state, { payload }): AuthState => {
    const { user } = state.data;
    return withData(state, {
      user: user && { ...user, contact: { ...user.contact, isTutorialHide: payload } },
    });
  }),
);

export const authFeature = createFeature({ name: 'auth', reducer: authReducer });
