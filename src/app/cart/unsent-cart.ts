import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { first, from, fromEvent, interval, map, Observable, of, switchMap, timeout } from 'rxjs';
import { LoaderService } from '#app/core/loader/loader-service';
import { UnsentWork } from '#app/core/session/unsent-work';
import { isAppOnline } from '#app/core/settings/app-mode';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CartService } from './cart-service';
import { LeftCarts } from './offline/left-carts';
import type { WaitingOrder } from './offline/waiting-order';
import { WaitingOrders } from './offline/waiting-orders';
import { ProductsBuffer } from './products-buffer/products-buffer';

/** A user who wants to go on does not wait longer for the server. */
const longestWait = 5000;
const lookingPause = 100;

type Question = 'basket-left' | 'orders-wait' | 'unsent';

/** Lets what the user has done reach the server before he leaves the outlet, its store or the client. */
@Service()
export class UnsentCart {
  private readonly loaderService = inject(LoaderService);
  private readonly modalService = inject(ModalService);

  constructor() {
    const cartService = inject(CartService);
    const leftCarts = inject(LeftCarts);
    const productsBuffer = inject(ProductsBuffer);
    const unsentWork = inject(UnsentWork);
    const waiting = inject(WaitingOrders);

    unsentWork.add(() => {
      if (!cartService.isSettled && isAppOnline()) productsBuffer.send();
      // Another tab may be the one that sends them.
      return this.waitFor(() => cartService.isSettled, longestWait, 'unsent');
    });
    // Without the network nobody signs out or leaves the outlet. An order goes out whichever depot is open, and one of
    // another outlet is left behind by a sign-out alone.
    unsentWork.add((left) => {
      const isLeft = (order: WaitingOrder) =>
        left === 'session' || (left === 'outlet' && waiting.isHere(order));
      const wait = waiting.isAnyReady() ? longestWait : 0;
      return this.waitFor(() => !waiting.own().some(isLeft), wait, 'orders-wait');
    });
    // What was chosen there without the network goes out once its depot is chosen again.
    unsentWork.add((left) =>
      this.waitFor(() => left !== 'session' || !leftCarts.areUnsent, 0, 'basket-left'),
    );
    // A number counts once its field is left. A reload or a closed tab leaves none.
    fromEvent(window, 'pagehide')
      .pipe(takeUntilDestroyed())
      .subscribe(() => (document.activeElement as HTMLElement | null)?.blur());
  }

  private waitFor(isSent: () => boolean, wait: number, text: Question): Observable<boolean> {
    if (isSent() || !isAppOnline()) return of(true);
    const sending = interval(lookingPause).pipe(
      first(isSent),
      map(() => true),
      timeout({ first: wait, with: () => of(false) }),
    );
    return this.loaderService
      .covered(sending)
      .pipe(switchMap((hasArrived) => (hasArrived ? of(true) : from(this.ask(text)))));
  }

  private async ask(text: Question): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
      title: `cart.${text}.title`,
      content: `cart.${text}.text`,
      cancel: `cart.${text}.stay`,
      confirm: `cart.${text}.leave`,
    });
    return answer?.isAgreed ?? false;
  }
}
