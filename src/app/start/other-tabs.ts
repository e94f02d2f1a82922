import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { debounceTime, filter, fromEvent, map, startWith } from 'rxjs';
import type { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { changeSide } from '#app/core/session/sides';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectOnline } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { PageLock } from './page-lock';

/** One choice is stored in several steps, and the page loads once for all of them. */
const pause = 500;

/**
 * The server knows one outlet and one side of a sub-distributor for all tabs of a browser. A tab that went on with
 * others would show one outlet and order for another. All work online, or none.
 */
export function followOtherTabs(): void {
  const userDataLoader = inject(UserDataLoader);
  const outletChoice = inject(OutletChoice);
  const pageLock = inject(PageLock);
  const store = inject(Store);
  const storeService = inject(StoreService);

  // Heard only in the tabs that did not write.
  const changes$ = fromEvent<StorageEvent>(window, 'storage');
  changes$
    .pipe(filter(({ key }) => key === StorageKey.outletChoice && outletChoice.isPageBehind))
    .subscribe(() => pageLock.close());

  changes$
    .pipe(
      filter(({ key }) => key === StorageKey.outletChoice),
      debounceTime(pause),
      filter(() => outletChoice.isPageBehind),
    )
    .subscribe(() => void userDataLoader.loadAnew());

  changes$
    .pipe(
      filter(({ key, newValue }) => key === StorageKey.appMode && newValue !== null),
      // It may have changed while this page was opening.
      startWith(null),
      map(() => isAppOnline()),
      filter((isOnline) => isOnline !== storeService.getSelector(selectOnline)),
    )
    .subscribe((isOnline) => {
      store.dispatch(settingsToggleOnline(isOnline));
      if (isOnline) userDataLoader.toOnline();
    });

  // The first side comes with the sign-in, and goes with the sign-out.
  changes$
    .pipe(
      filter(({ key, oldValue, newValue }) =>
        Boolean(key === StorageKey.subDistributorMode && oldValue && newValue),
      ),
      debounceTime(pause),
    )
    .subscribe(({ newValue }) => {
      changeSide(newValue as UserType);
      void userDataLoader.loadAnew();
    });
}
