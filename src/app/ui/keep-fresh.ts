import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, interval } from 'rxjs';
import { Attendance } from '#app/core/inactivity/attendance';
import { NewClient } from '#app/core/routing/new-client';
import { isAskedBeforeUnload } from '#app/core/session/ask-before-unload';
import { isAppOnline, mayReachServer } from '#app/core/settings/app-mode';
import { isPageCovered } from './float/close-request';

/** After so many milliseconds, others have moved on with what a page shows. */
const freshness = 600_000;
const minute = 60_000;

interface Freshness {
  /** Somebody is done with what lay over it. */
  catchUp: () => void;
  /** It has been read for another reason. */
  noteRead: () => void;
}

/**
 * Reads anew what has grown old on a page: for whoever comes back to it, and by itself while it is in view, as on a
 * counter. Installed on a phone, the client stays open for days, and has no button to load its page again. What
 * somebody has begun on the page or above it is left in peace until he is done.
 */
export const keepFresh = (renew: () => void, isInUse: () => boolean = () => false): Freshness =>
  renewOld(renew, () => !isPageCovered() && !isInUse());

/** Keeps up what lies over its page, as long as it is open. */
export const keepLayerFresh = (renew: () => void, isOpen: () => boolean): Freshness =>
  renewOld(renew, isOpen);

/**
 * Opens a page anew with the next release while nobody is at work in it. A portal stays open for days, and no checkout
 * brings it there.
 */
export function keepClientFresh(isInUse: () => boolean = () => false): void {
  const attendance = inject(Attendance);
  const newClient = inject(NewClient);
  const { location } = inject(DOCUMENT);
  interval(minute)
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      const isAtWork = attendance.pause < freshness || isPageCovered() || isAskedBeforeUnload() || isInUse();
      if (newClient.isNewerThanPage() && mayReachServer() && !isAtWork) location.reload();
    });
}

function renewOld(renew: () => void, mayRenew: () => boolean): Freshness {
  const attendance = inject(Attendance);
  const untilDestroyed = takeUntilDestroyed<unknown>();
  let readAt = Date.now();
  const isOld = () => !document.hidden && Date.now() - readAt >= freshness && isAppOnline();
  const isDue = () => isOld() && mayRenew();
  const read = () => {
    readAt = Date.now();
    attendance.readUnasked(renew);
  };

  fromEvent(document, 'visibilitychange')
    .pipe(untilDestroyed)
    .subscribe(() => isDue() && read());
  interval(minute)
    .pipe(untilDestroyed)
    .subscribe(() => {
      if (!isDue()) return;
      attendance.end();
      read();
    });
  return { catchUp: () => isOld() && read(), noteRead: () => (readAt = Date.now()) };
}
