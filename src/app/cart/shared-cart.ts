import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  asapScheduler,
  catchError,
  defer,
  EMPTY,
  filter,
  from,
  map,
  type Observable,
  observeOn,
  of,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { isAppOnline } from '#app/core/settings/app-mode';
import { LentContext } from '#app/depots/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import type { QuestionTexts } from '#app/ui/modals/modal-types';
import { CartQueue } from './cart-queue';
import { CartScope } from './cart-scope';
import { CartService } from './cart-service';
import { OfflineCarts } from './offline/offline-carts';
import { OrderCompletion } from './order-record/order-completion';
import { OrderNews } from './order-record/order-news';
import { changedLines } from './seen-cart';
import { cartFetched, cartPending } from './store/actions';
import { selectAllWantedLines, selectCartIsEmpty } from './store/selectors';

type ChangedQuestion = Omit<QuestionTexts, 'content'> & { content?: string };

/** Whoever waits for it can do nothing else. */
const longestLook = 10_000;

/**
 * For whoever fills, replaces or keeps the cart at one go: colleagues do the same on devices of their own, so it is
 * looked at first. Each look ends without a value where it fails, and says so.
 */
@Service()
export class SharedCart {
  private readonly alertService = inject(AlertService);
  private readonly cartQueue = inject(CartQueue);
  private readonly cartService = inject(CartService);
  private readonly completion = inject(OrderCompletion);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly lentContext = inject(LentContext);
  private readonly loaderService = inject(LoaderService);
  private readonly modalService = inject(ModalService);
  private readonly news = inject(OrderNews);
  private readonly offlineCarts = inject(OfflineCarts);
  private readonly outletChoice = inject(OutletChoice);
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly lines = this.store.selectSignal(selectAllWantedLines);
  private readonly isCartEmpty = this.store.selectSignal(selectCartIsEmpty);

  isStillEmpty(): Observable<boolean> {
    return defer(() =>
      this.lines().length ? of(false) : this.lookAgain().pipe(map(() => this.isCartEmpty())),
    );
  }

  /** The one that waits at another depot, which stays closed: whoever would rather keep it orders where he did. */
  isEmptyAt(depot: FulfillmentCenter): Observable<boolean> {
    const reading = this.outletChoice.readOwn(this.kavApiCartsService.getCart(), ({ outletId }) => outletId);
    const turn = this.cartQueue.send(this.lentContext.during(depot, reading));
    return this.look(turn).pipe(
      map((cart) => (cart ? this.completion.shown(cart) : this.offlineCarts.leftAt(depot))),
      map((cart) => !cart?.items.length),
    );
  }

  /** Whether it holds what its user has seen. Of an empty one nobody can lose anything. */
  isStillSame(): Observable<boolean> {
    return defer(() => {
      const seen = this.lines();
      return this.lookAgain().pipe(
        map(() => !this.lines().length || !changedLines(seen, this.lines(), this.scope.isSameLine).length),
      );
    });
  }

  /**
   * Products are about to join it, perhaps at another depot, which is opened first. There, or since the last look, it may
   * hold the same. `confirm` is the name of the button that its user has pressed.
   */
  mayAdd(confirm: string, opening: Observable<unknown> = of(null)): Observable<unknown> {
    const question = { title: 'cart.add-as-well', content: 'cart.holds-unseen', confirm };
    return opening.pipe(switchMap(() => this.mayGoOn(question)));
  }

  /** It is about to be kept under a name, for which it has to hold something. */
  mayKeep(question: ChangedQuestion): Observable<unknown> {
    return this.mayGoOn(question).pipe(
      filter(() => {
        const isEmpty = !this.lines().length;
        if (isEmpty) this.news.tellEmptied();
        return !isEmpty;
      }),
    );
  }

  /** It is about to be filled, replaced or kept. Ends where others have changed it, and its user would rather not go on. */
  mayGoOn(question: ChangedQuestion): Observable<unknown> {
    return this.isStillSame().pipe(
      switchMap((isSame) =>
        isSame ? of(true) : this.ask({ content: 'cart.changed-meanwhile', ...question }),
      ),
    );
  }

  private ask(question: QuestionTexts): Observable<unknown> {
    return from(this.modalService.ask(ModalId.confirmationModelCommon, { ...question, isRisky: true })).pipe(
      filter((answer) => answer?.isAgreed === true),
    );
  }

  private lookAgain(): Observable<unknown> {
    return this.look(this.cartService.getCart()).pipe(
      tap((cart) => cart && this.store.dispatch(cartFetched(cart))),
    );
  }

  /** Null without the network, where the cart of this device is nobody else's. */
  private look(reading: Observable<Cart | null>): Observable<Cart | null> {
    return defer(() => (isAppOnline() ? this.loaderService.covered(reading) : of(null))).pipe(
      timeout(longestLook),
      tellFailure(this.alertService),
      // By then the loan of another depot is over.
      observeOn(asapScheduler),
      // Where the server has failed, nobody can order before the cart has been read again.
      catchError(() => {
        this.store.dispatch(cartPending(true));
        return EMPTY;
      }),
    );
  }
}
