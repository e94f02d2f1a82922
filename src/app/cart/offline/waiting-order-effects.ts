import { computed, inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  defer,
  EMPTY,
  first,
  from,
  fromEvent,
  of,
  repeat,
  retry,
  startWith,
  switchMap,
  timeout,
  timer,
} from 'rxjs';
import { UnsentWork } from '#app/core/session/unsent-work';
import { selectOnline } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { WaitingOrderSender } from './waiting-order-sender';
import { WaitingOrders } from './waiting-orders';

const firstPause = 2000;
const longestPause = 30_000;
/** A user who wants to go on does not wait longer for them. */
const longestWait = 5000;

/** Sends the orders that wait, with the return of the network and at every start, until none is left. */
@Service()
export class WaitingOrderEffects {
  private readonly isOnline = inject(Store).selectSignal(selectOnline);
  private readonly modalService = inject(ModalService);
  private readonly sender = inject(WaitingOrderSender);
  private readonly waiting = inject(WaitingOrders);

  private readonly isDue = computed(() => this.isOnline() && this.waiting.isAnyReady());

  private readonly areAllGone$ = toObservable(computed(() => !this.waiting.own().length));

  constructor() {
    inject(UnsentWork).add(() => {
      // Without the network nobody signs out or leaves the outlet, and orders go out whichever depot is open.
      if (!this.isOnline()) return of(true);
      return this.areAllGone$.pipe(
        first(Boolean),
        timeout({ first: this.isDue() ? longestWait : 0, with: () => from(this.askToLeave()) }),
      );
    });
  }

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

  private async askToLeave(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.unsentCartChanges, { text: 'orders-wait' });
    return answer?.mayLeave ?? false;
  }
}
