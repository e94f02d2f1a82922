import { StorageKey } from '#app/core/config/storage-key';

/**
 * Fetches what the first page is made of while the settings are still on their way. What does not arrive is
 * asked for again by those who need it, who also tell the user.
 */
export function fetchFirstCode(): void {
  const isSignedIn = localStorage.getItem(StorageKey.bearerToken) !== null;
  const page = isSignedIn ? signedInCode() : signInCode();
  void Promise.allSettled([import('#app/core/language/date-locales'), ...page]);
}

/** Every page of a signed-in user needs it. */
export function fetchSignedInCode(): void {
  void Promise.allSettled(signedInCode());
}

const signInCode = () => [
  import('../auth/routes'),
  import('../auth/frame/auth-wrapper'),
  import('../auth/sign-in/login'),
];

const signedInCode = () => [
  import('../app.features'),
  import('../layout/frame/layout'),
  import('./user-loads'),
];
