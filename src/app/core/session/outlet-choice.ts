import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  AsyncSubject,
  catchError,
  concat,
  defer,
  EMPTY,
  finalize,
  ignoreElements,
  Observable,
  of,
  retry,
  switchMap,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { isRefused } from '#app/api/lost-answer';
import { OutletService } from '#app/api/outlets/client';
import type { Contact, Outlet } from '#app/api/security/types';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { Attendance } from '#app/core/inactivity/attendance';
import { isAppOnline } from '#app/core/settings/app-mode';
import { storedSignal } from '#app/core/storage/stored-signal';

interface Choice {
  outletId?: string;
  /** The user is changing to it. The next page goes on with that where this one closes before it is done. */
  next?: string;
  /** The one before, until a page has opened that keeps nothing of it. */
  left?: string;
}

const pause = 1000;
const longestTelling = 3000;

/** The server worked for the outlet of another device, and has been told of the own one. */
class OtherOutlet extends Error {}

/** Devices at work in the same moment would undo each other's choice at one pace for ever. */
const meetingPause = (attempt: number): number => (attempt - 1) * Math.random() * 1000;

/**
 * The outlet for which this browser works, in all its tabs. The server knows one for each user, the one that it heard of
 * last, and another device of his may have named that.
 */
@Service()
export class OutletChoice {
  private readonly attendance = inject(Attendance);
  private readonly contact = inject(Store).selectSignal(selectUserContact);
  private readonly outletService = inject(OutletService);
  private readonly stored = storedSignal<Choice>(StorageKey.outletChoice, {});
  private last: Observable<never> = EMPTY;

  get ownId(): string | undefined {
    return this.stored.now().outletId;
  }

  /** Of which the browser may still keep something when a page opens. */
  get lastId(): string | undefined {
    const { left, outletId } = this.stored.now();
    return left ?? outletId;
  }

  /** The page still names the outlet before, and is about to be loaded anew. */
  get isPageBehind(): boolean {
    const { outlet } = this.contact() ?? {};
    return Boolean(this.ownId && outlet && outlet.id !== this.ownId);
  }

  /** Another device may have turned the server to another outlet of the user. */
  get isOneOfSeveral(): boolean {
    return Boolean(this.ownId) && (this.contact()?.outlets?.length ?? 0) > 1;
  }

  /** The server has answered for this outlet of the user, which another device has named. */
  isElsewhere(outletId: string | undefined): boolean {
    const { outlets = [] } = this.contact() ?? {};
    return Boolean(this.ownId) && outletId !== this.ownId && outlets.some(({ id }) => id === outletId);
  }

  /** The outlet to change to, where the server names another one at the start. */
  missedBy({ outlet, outlets = [] }: Contact): Outlet | undefined {
    const { next, outletId } = this.stored.now();
    return outlets.find(({ id }) => id === (next ?? outletId) && id !== outlet?.id);
  }

  /** The user changes to another outlet. Where that fails, everything stays as it was. */
  choose(outletId: string): Observable<unknown> {
    return defer(() => {
      const before = { outletId: this.ownId };
      this.stored.set({ ...before, next: outletId });
      return this.tell(outletId).pipe(
        // Perhaps only the answer was lost.
        retry({
          count: 2,
          delay: (error) => (isRefused(error) ? throwError(() => error) : timer(pause)),
        }),
        tap({
          next: () => this.stored.set({ outletId, left: before.outletId }),
          error: () => this.stored.set(before),
        }),
      );
    });
  }

  /** Tells the server which outlet the page names. */
  confirm(outletId: string): Observable<unknown> {
    return defer(() => {
      const { left, outletId: own } = this.stored.now();
      if (left || outletId !== own) this.stored.set({ outletId });
      return this.tell(outletId);
    });
  }

  /**
   * For answers that decide what is ordered: reads them for this browser's outlet, also where the server works for another
   * one by now. `outletOf` says of which one an answer is. An empty list does not know, and counts once the server was told.
   */
  readOwn<Answer>(
    reading: Observable<Answer>,
    outletOf: (answer: Answer) => string | undefined,
  ): Observable<Answer> {
    return defer(() => {
      let isTold = !this.isOneOfSeveral || !isAppOnline();
      return reading.pipe(
        switchMap((answer) => {
          const outletId = outletOf(answer);
          if (outletId ? !this.isElsewhere(outletId) : isTold) return of(answer);
          return this.tell(this.ownId ?? '').pipe(
            tap(() => (isTold = true)),
            switchMap(() => throwError(() => new OtherOutlet())),
          );
        }),
        retry({
          count: 4,
          delay: (error, attempt) =>
            error instanceof OtherOutlet ? timer(meetingPause(attempt)) : throwError(() => error),
        }),
      );
    });
  }

  /**
   * For what names no outlet, neither in the question nor in the answer: the server hears first whose it is. Without an
   * answer the request goes on, since the background worker may have one.
   */
  atOwn<Answer>(request: Observable<Answer>): Observable<Answer> {
    return defer(() => {
      if (!this.isOneOfSeveral || !isAppOnline()) return request;
      const telling = this.tell(this.ownId ?? '').pipe(
        timeout(longestTelling),
        ignoreElements(),
        catchError(() => EMPTY),
      );
      // By then, what a page reads by itself would look like a wish of its user's, and cover it.
      return concat(telling, this.attendance.isUnasked ? this.attendance.unasked(request) : request);
    });
  }

  /** A choice waits for the one before, since the last one counts: at a start by a link, two follow each other at once. */
  private tell(outletId: string): Observable<unknown> {
    return defer(() => {
      const earlier = this.last;
      const end = new AsyncSubject<never>();
      this.last = end;
      return concat(earlier, this.outletService.setOutlet(outletId)).pipe(finalize(() => end.complete()));
    });
  }
}
