import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { map, Observable, of, switchMap, take } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { selectAuthUser, selectIsGroupAccount, selectUserType } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { NavigationService } from '#app/core/navigation/navigation-service';
import { portalPageOf } from '#app/core/navigation/pages';
import { pathOf } from '#app/core/routing/path-of';
import { isOnCustomerSide } from '#app/core/session/sides';
import { firstTruthy } from '#app/core/store/operators';

/** After a reload the stored type answers until the user has been loaded. */
function currentUserType(): Observable<string> {
  const stored = localStorage.getItem(StorageKey.userType);
  return inject(Store)
    .select(selectUserType)
    .pipe(
      map((type) => type ?? stored),
      firstTruthy(),
    );
}

/** Keeps a type of user on its own pages. */
function staysOn(type: UserType, allowed: string[], url: string) {
  const router = inject(Router);
  return currentUserType().pipe(
    map((current) => current !== type || allowed.includes(pathOf(url)) || router.createUrlTree([allowed[0]])),
  );
}

export const SalesRepRouteGuard: CanActivateFn = (_, { url }) => {
  const mainPage = injectCountryRules().salesRepsOnlyRegister ? '/self-registration' : '/sales-rep';
  return staysOn(UserType.SalesRepresentative, [mainPage, '/profile'], url);
};

export const VanSalesManRouteGuard: CanActivateFn = (_, { url }) =>
  staysOn(UserType.VanSalesMan, ['/vsm', '/profile'], url);

/** A portal is for those who work in it. Others come by a typed address, and the server would refuse all they do. */
export const portalOf =
  (...types: UserType[]): CanActivateFn =>
  () => {
    const home = inject(Router).parseUrl('/');
    return currentUserType().pipe(map((type) => types.some((own) => own === type) || home));
  };

/** Whoever comes by a link from outside has no page to stay on, and gets the first one. */
export const MultiOutletContactGuard: CanActivateFn = () => {
  const router = inject(Router);
  const store = inject(Store);
  return store.select(selectAuthUser).pipe(
    firstTruthy(),
    switchMap(() => store.select(selectIsGroupAccount)),
    take(1),
    map((isAllowed) => isAllowed || (router.navigated ? false : router.parseUrl('/'))),
  );
};

/** The header and the footer lead there. */
const openToDistributors = ['/privacy-policy', '/profile', '/notifications'];

/**
 * Keeps distributors on the pages of their menu. The lists of orders lead to one another, also to those that the menu
 * leaves out.
 */
export const DistributorRouteGuard: CanActivateFn = (_, { url }) => {
  const navigation = inject(NavigationService);
  const router = inject(Router);
  const page = portalPageOf(url);
  const isOpen = openToDistributors.includes(pathOf(url)) || page?.endsWith('-orders');
  return currentUserType().pipe(
    switchMap((type) => {
      if (!isDistributor(type) || isOpen) return of(true);
      return navigation.getNavigationItems().pipe(
        take(1),
        map(
          (items) =>
            items.some(({ link }) => link === page) || router.parseUrl(items[0]?.link ?? '/notFound'),
        ),
      );
    }),
  );
};

/** Without a choice a sub-distributor begins on this side. */
const isDistributor = (type: string): boolean =>
  type === UserType.Distributor ||
  type === UserType.OpcoDistributor ||
  (type === UserType.SubDistributor && !isOnCustomerSide());
