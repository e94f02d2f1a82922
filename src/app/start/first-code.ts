import { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';

/**
 * Fetches what every page of a signed-in user is made of, before one is asked for. What does not arrive is asked
 * for again by those who need it, who also tell the user.
 */
export async function fetchSignedInCode(): Promise<void> {
  await Promise.allSettled([
    import('../app.features'),
    import('../layout/frame/layout'),
    import('./signed-in-loader'),
    import('#app/core/language/date-locales'),
    // Most pages of a customer share its parts.
    isCustomer() && import('../home/main/main-page'),
  ]);
}

/** What the first tap on an order opens. It comes after the pages, so that they don't wait for it. */
export async function fetchOrderDialog(): Promise<void> {
  await fetchSignedInCode();
  const dialog = isCustomer()
    ? import('../order-details/dialog/order-modal')
    : import('../distributor/order-dialog/distributor-order-modal');
  await Promise.allSettled([dialog]);
}

const isCustomer = (): boolean =>
  (localStorage.getItem(StorageKey.userType) ?? UserType.Customer) === UserType.Customer;
