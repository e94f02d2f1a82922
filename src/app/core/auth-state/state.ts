/*
 * Defines what is kept about the signed-in user, and the signed-out values from which the reducer
 * starts and to which it returns.
 */
import type { CurrentUser } from '#app/api/security/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface AuthData {
  user: CurrentUser | null;
  loggedIn: boolean;
  /** The page whose requests have all ended last. */
  loadedPage: string;
  homePageUrl: string;
}

export type AuthState = DataSlice<AuthData>;

export const initialAuthState: AuthState = initialSlice<AuthData>({
  user: null,
  loggedIn: false,
  loadedPage: '',
  homePageUrl: '',
});
