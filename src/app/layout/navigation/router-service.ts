import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectUserType } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { portalPageOf } from '#app/core/navigation/pages';
import { MainNavigation } from './main-navigation';
import { isOutletUser } from '#app/core/session/sides';

/** The road from the cart to the thank-you page belongs to the new order. */
const ordering = ['checkout', 'thank-you', 'payment-process', 'failed'];
const firstSegment = (url: string | null): string => url?.split(/[/?#]/)[1] ?? '';

/** Tells to which entry of the navigation a page belongs. */
@Service()
export class RouterService {
  private readonly navigation = inject(MainNavigation);
  private readonly userType = inject(Store).selectSignal(selectUserType);

  /** The selection page, which any catalogue page may open, reads the answer back. */
  getActualNavItem(url: string): string | null {
    const link = this.find(url);
    if (link) sessionStorage.setItem(StorageKey.activeRoute, link);
    else sessionStorage.removeItem(StorageKey.activeRoute);
    return link;
  }

  private find(url: string): string | null {
    if (url.includes('/warehouses')) {
      const origin = firstSegment(sessionStorage.getItem(StorageKey.redirectUrlFfc));
      return origin ? `/${origin}` : null;
    }
    const userType = this.userType();
    const segment = firstSegment(url);
    // Distributors' pages share their first segment.
    const key = isOutletUser(userType) ? `/${segment}` : (portalPageOf(url) ?? url);
    if (!segment) return null;
    const items = this.navigation.getAvailableNavigationItemsByUserType(userType);
    const item = items.find(({ link }) => link === url) ?? items.find(({ link }) => link.includes(key));
    return item?.link ?? (ordering.includes(segment) ? '/brands' : null);
  }
}
