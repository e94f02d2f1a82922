import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map, take } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { NavigationService } from '#app/core/navigation/navigation-service';
import { StoreService } from '#app/core/store/store-service';

/** After a reload the stored type answers until the user has been loaded. */
const currentUserType = () =>
  inject(StoreService).getSelector(selectUserType) ?? localStorage.getItem(StorageKey.userType);

/** Keeps a type of user on its own pages. */
const staysOn = (type: UserType, allowed: string[], url: string) =>
  currentUserType() !== type || allowed.includes(url) || inject(Router).createUrlTree([allowed[0]]);

export const SalesRepRouteGuard: CanActivateFn = (_, { url }) => {
  const registers = inject(ConfigurationService).getCurrentConfiguration() === 'NG';
  const mainPage = registers ? '/self-registration' : '/sales-rep';
  return staysOn(UserType.SalesRepresentative, [mainPage, '/profile'], url);
};

export const VanSalesManRouteGuard: CanActivateFn = (_, { url }) =>
  staysOn(UserType.VanSalesMan, ['/vsm', '/profile'], url);

/** Keeps distributors on the pages of their own navigation. */
export const DistributorRouteGuard: CanActivateFn = (_, { url }) => {
  const router = inject(Router);
  if (!isDistributor() || url === '/privacy-policy' || url === '/profile') return true;
  return inject(NavigationService)
    .getNavigationItems()
    .pipe(
      take(1),
      map(
        (items) => items.some(({ link }) => link === url) || router.parseUrl(items[0]?.link ?? '/notFound'),
      ),
    );
};

function isDistributor(): boolean {
  const type = currentUserType();
  return (
    type === UserType.Distributor ||
    type === UserType.OpcoDistributor ||
    (type === UserType.SubDistributor &&
      localStorage.getItem(StorageKey.subDistributorMode) === UserType.Distributor)
  );
}
