import { computed, inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { defer, EMPTY, first, fromEvent, repeat, retry, startWith, switchMap, timer } from 'rxjs';
import { selectOnline } from '#app/core/settings/selectors';
import { WaitingOrderSender } from './waiting-order-sender';
import { WaitingOrders } from './waiting-orders';

const firstPause = 2000;
const longestPause = 30_000;

/** Sends the orders that wait, with the return of the network and at every start, until none is left. */
@Service()
export class WaitingOrderEffects {
  private readonly isOnline = inject(Store).selectSignal(selectOnline);
  private readonly sender = inject(WaitingOrderSender);
  private readonly waiting = inject(WaitingOrders);

  private readonly isDue = computed(() => this.isOnline() && this.waiting.isAnyReady());

  readonly send$ = createEffect(
    () =>
      toObservable(this.isDue).pipe(
        switchMap((isDue) =>
          isDue
            ? defer(() => this.sendSeen()).pipe(
                retry({ delay: (_, attempt) => timer(Math.min(firstPause * attempt, longestPause)) }),
                // One may have come just when the last one had gone.
                repeat({ delay: firstPause }),
              )
            : EMPTY,
        ),
      ),
    { dispatch: false },
  );

  /** The tab that is looked at says what has become of them. */
  private sendSeen() {
    return fromEvent(document, 'visibilitychange').pipe(
      startWith(null),
      first(() => !document.hidden),
      switchMap(() => this.sender.sendAll()),
    );
  }
}
