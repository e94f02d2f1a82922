import { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';

/**
 * Fetches what every page of a signed-in user is made of, before one is asked for. What does not arrive is asked
 * for again by those who need it, who also tell the user.
 */
export function fetchSignedInCode(): void {
  const userType = localStorage.getItem(StorageKey.userType) ?? UserType.Customer;
  void Promise.allSettled([
    import('../app.features'),
    import('../layout/frame/layout'),
    import('./user-loads'),
    import('#app/core/language/date-locales'),
    // Most pages of a customer share its parts.
    userType === UserType.Customer && import('../home/main/main-page'),
  ]);
}
