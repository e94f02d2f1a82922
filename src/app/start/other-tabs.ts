import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { distinctUntilChanged, filter, map, startWith } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectOnline } from '#app/core/settings/selectors';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { LandingPage } from './landing-page';

/**
 * The server knows one outlet and one side of a sub-distributor for all tabs of a browser. A tab that went on with
 * others would show one outlet and order for another. All work online, or none.
 */
export function followOtherTabs(): void {
  const userDataLoader = inject(UserDataLoader);
  const landingPage = inject(LandingPage);
  const outletChoice = inject(OutletChoice);
  const router = inject(Router);
  const store = inject(Store);
  const isOnlineHere = store.selectSignal(selectOnline);

  let isSideLeft = false;
  const follow = () => {
    const isOutletLeft = outletChoice.isPageBehind;
    if (isSideLeft || isOutletLeft) void landingPage.openAfresh(isOutletLeft);
  };
  fromOtherTabs(StorageKey.outletChoice)
    .pipe(
      // It may have changed while this page was opening.
      startWith(null),
      map(() => outletChoice.ownId),
      // The new page of the other tab notes something there, too, and nobody wants to be asked again.
      distinctUntilChanged(),
    )
    .subscribe(follow);
  // Who has stayed for unsaved changes follows when he closes their dialog, which is no navigation, or at his next page.
  inject(Location).onUrlChange(() => {
    if (!router.currentNavigation()) follow();
  });
  router.events.pipe(filter((event) => event instanceof NavigationEnd)).subscribe(follow);

  fromOtherTabs(StorageKey.appMode)
    .pipe(
      filter(({ newValue }) => newValue !== null),
      startWith(null),
      map(() => isAppOnline()),
      filter((isOnline) => isOnline !== isOnlineHere()),
    )
    .subscribe((isOnline) => {
      store.dispatch(settingsToggleOnline(isOnline));
      if (isOnline) userDataLoader.toOnline();
    });

  // The first side comes with the sign-in, and goes with the sign-out.
  fromOtherTabs(StorageKey.subDistributorMode)
    .pipe(filter(({ oldValue, newValue }) => Boolean(oldValue && newValue)))
    .subscribe(() => {
      isSideLeft = true;
      follow();
    });
}
