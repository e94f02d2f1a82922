import { StorageKey } from '#app/core/config/storage-key';

/**
 * Fetches what the first page is made of while the settings are still on their way. What does not arrive is
 * asked for again by the router, which also tells the user.
 */
export function fetchFirstCode(): void {
  void Promise.allSettled(
    localStorage.getItem(StorageKey.bearerToken)
      ? [import('../app.features'), import('../layout/frame/layout'), import('./user-loads')]
      : [import('../auth/routes'), import('../auth/frame/auth-wrapper'), import('../auth/sign-in/login')],
  );
}
