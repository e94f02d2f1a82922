import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, map, switchMap, take } from 'rxjs';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { selectFeatureRedirects } from '#app/core/features/feature-routes';
import { portalPageOf } from '#app/core/navigation/pages';
import {
  selectSettingsFetched,
  selectStoreSettings,
  selectStoreSettingsList,
} from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';

/** Turns the pages of features away that the server has switched off. */
export const FeatureRouteGuard: CanActivateFn = (_, { url }) => {
  const router = inject(Router);
  const store = inject(Store);
  return store.select(selectSettingsFetched).pipe(
    firstTruthy(),
    switchMap(() => store.select(selectFeatureRedirects)),
    take(1),
    map((redirects) => redirects.find((closed) => [url, portalPageOf(url)].includes(closed.url))),
    map((closed) => !closed || router.parseUrl(closed.redirect || '/')),
  );
};

/** Holds a page back until the store settings are there. When their request fails, the client offers another try. */
export const StoreSettingsLoadedGuard: CanActivateFn = () =>
  inject(Store)
    .select(selectStoreSettingsList)
    .pipe(
      filter((entries) => entries.length > 0),
      take(1),
      map(() => true),
    );

/** For pages that only some countries have. */
export const ConfiguredPageGuard: CanActivateFn = (_, { url }) => {
  const { showAccountSummaryPage, showOrderSuggestionPage } = inject(OPCO_CONFIGURATION);
  if (!url.includes('/order-suggestions')) return Boolean(showAccountSummaryPage);
  if (!showOrderSuggestionPage) return false;
  return inject(Store)
    .select(selectStoreSettings)
    .pipe(
      firstTruthy(),
      map((settings) => Boolean(settings.orderSuggestion)),
    );
};
