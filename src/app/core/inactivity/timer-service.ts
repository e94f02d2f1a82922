import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { filter, interval, skip, throttleTime } from 'rxjs';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { Session } from '#app/core/session/session';
import {
  selectInactiveSessionTimeout,
  selectOnline,
  selectStoreSettings,
} from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { Attendance } from './attendance';

const checkEvery = 15_000;
/** A wheel turns many times a second, and all tabs hear of each time that is stored. */
const pause = 1000;

const selectIsSessionLoaded = createSelector(
  selectAuthLoggedIn,
  selectStoreSettings,
  (isLoggedIn, storeSettings) => isLoggedIn && storeSettings !== undefined,
);

/**
 * Signs out whoever has done nothing for as long as the store settings allow, and whose page has sent no request
 * either. All tabs share the time.
 */
@Service()
export class TimerService {
  private readonly session = inject(Session);
  private readonly store = inject(Store);
  private readonly timeout = this.store.selectSignal(selectInactiveSessionTimeout);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly isSignedIn = this.store.selectSignal(selectAuthLoggedIn);

  /** Until it has been compared with the store settings, the time of the last visit is not overwritten. */
  private isLastVisitChecked = false;

  constructor() {
    this.store
      .select(selectIsSessionLoaded)
      .pipe(firstTruthy(), takeUntilDestroyed())
      .subscribe(() => {
        this.isLastVisitChecked = true;
        this.reset();
      });
    // Work without the network sends nothing, and who comes back from it has just said so.
    this.store
      .select(selectOnline)
      .pipe(skip(1), filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.setLastAction(Date.now()));
    inject(Attendance)
      .signs.pipe(throttleTime(pause), takeUntilDestroyed())
      .subscribe(() => this.reset());
    interval(checkEvery)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.check());
  }

  /** The user is there. A device that has slept comes back with requests, before any timer runs. */
  reset(): void {
    if (this.isLastVisitChecked && !this.check()) this.setLastAction(Date.now());
  }

  getLastAction(): number {
    return parseInt(localStorage.getItem(StorageKey.lastAction) ?? '', 10);
  }

  setLastAction(time: number): void {
    localStorage.setItem(StorageKey.lastAction, String(time));
  }

  /** True when the user has been away for too long, and is signed out now. */
  check(): boolean {
    const minutes = this.timeout();
    const lastAction = this.getLastAction();
    const isExpired =
      // Without a network nobody could sign in again.
      navigator.onLine &&
      this.isOnline() &&
      this.isSignedIn() &&
      localStorage.getItem(StorageKey.rememberMe) !== 'true' &&
      Boolean(minutes) &&
      lastAction > 0 &&
      lastAction + Number(minutes) * 60_000 < Date.now();
    if (!isExpired) return false;
    localStorage.removeItem(StorageKey.lastAction);
    this.session.runOut();
    return true;
  }
}
