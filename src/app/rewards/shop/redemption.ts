import { computed, inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  finalize,
  first,
  ignoreElements,
  Observable,
  repeat,
  Subject,
  Subscription,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { RewardProduct } from '#app/api/loyalty/types';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { type CoverOptions, LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { watchPage } from '#app/core/router-state/left-page';
import { Permissions } from '#app/core/session/permissions';
import { signedOut } from '#app/core/session/signed-in';
import { pauseOrNetwork } from '#app/core/store/operators';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { readingTime } from '#app/ui/reading-time';
import { RewardsService } from '../parts/rewards-service';
import type { PointsOrderEnd } from './points-order-record';
import { PointsOrders } from './points-orders';
import { pointsPrice } from './points-price';
import { RedemptionDialogs } from './redemption-dialogs';

/** A product of the shop, and who sends it. */
export interface Reward {
  product: RewardProduct;
  depot: FulfillmentCenter | null;
}

/** Where a top-up or a voucher goes; goods need none of it. */
export interface PhoneCharge {
  phoneNumber?: string;
  carrier?: string;
}

/** An answer that was lost is asked for so often. */
const pause = 10_000;

/** Leads from a press in the shop to the dialog that says how it has ended. */
@Service()
export class Redemption {
  private readonly alertService = inject(AlertService);
  private readonly dialogs = inject(RedemptionDialogs);
  private readonly loadFailure = inject(LoadFailureService);
  private readonly loaderService = inject(LoaderService);
  private readonly modalService = inject(ModalService);
  private readonly pointsOrders = inject(PointsOrders);
  private readonly rewardsService = inject(RewardsService);
  private readonly router = inject(Router);
  private readonly signedOut$ = signedOut();
  private readonly isSignedIn = inject(Store).selectSignal(selectAuthLoggedIn);

  /** What points are spent on is an order, too. */
  readonly mayOrder = inject(Permissions).mayOrder;
  private readonly isUnderWay = signal(false);
  /** One order at a time. */
  readonly isBarred = computed(() => !this.mayOrder() || this.isUnderWay());
  private isAwaited = false;
  private cover = Subscription.EMPTY;
  private readonly outdated = new Subject<void>();
  /** Something costs more by now than the shop says. */
  readonly outdated$ = this.outdated.asObservable();

  /** Shows a product to redeem it, once it is sure that there are points enough for one. */
  begin(reward: Reward): void {
    if (!this.enter({ mayGoOn: true })) return;
    const isPageLeft = watchPage(this.router);
    this.pointsOrders
      .readStatement()
      .pipe(
        tellFailure(this.alertService),
        finalize(() => this.leave()),
      )
      .subscribe({
        next: ({ balance }) => {
          if (isPageLeft()) return;
          const isEnough = balance >= pointsPrice(reward.product);
          if (isEnough) this.modalService.toggleModal(ModalId.rewardProduct, true, reward);
          else this.dialogs.tellTooDear();
        },
        error: () => undefined,
      });
  }

  order({ depot, product }: Reward, quantity: number, charge?: PhoneCharge): void {
    if (this.isAwaited) return void this.dialogs.tell({ is: 'awaited' }, false);
    if (!this.enter()) return;
    const request = { productId: product.id, quantity, ...charge };
    const read = quantity * pointsPrice(product);
    defer(() => this.loadFailure.load(() => this.dialogs.load()))
      .pipe(
        catchError(() => {
          this.loadFailure.offerReload();
          return EMPTY;
        }),
        switchMap(() =>
          this.rewardsService.renewProduct(product, depot).pipe(tellFailure(this.alertService)),
        ),
        switchMap((now) => {
          const cost = quantity * pointsPrice(now);
          return cost > read
            ? this.showRise({ product: now, depot }, read, cost)
            : this.pointsOrders.place(request, cost, depot);
        }),
        finalize(() => this.leave()),
      )
      .subscribe({ next: (end) => void this.conclude(end, Boolean(charge)), error: () => undefined });
  }

  /** Nothing is ordered: the customer reads what it costs now, and decides anew. */
  private showRise(reward: Reward, before: number, now: number): Observable<never> {
    this.outdated.next();
    this.modalService.toggleModal(ModalId.rewardProduct, true, reward);
    this.dialogs.tellRise(before, now);
    this.cover.unsubscribe();
    return timer(readingTime).pipe(ignoreElements());
  }

  /** Tells of an order whose end nobody has read, since the page was closed or loaded anew. */
  tellEarlier(): void {
    this.pointsOrders
      .findEarlier()
      .pipe(
        filter((end) => end !== null),
        switchMap((end) => this.dialogs.load().then(() => end)),
        // Without the code of the dialogs the end is told at the next visit.
        catchError(() => EMPTY),
      )
      .subscribe((end) => void this.conclude(end));
  }

  private enter(options?: CoverOptions): boolean {
    if (this.isBarred()) return false;
    this.isUnderWay.set(true);
    this.cover = this.loaderService.cover(options);
    return true;
  }

  private leave(): void {
    this.isUnderWay.set(false);
    this.cover.unsubscribe();
  }

  private async conclude(end: PointsOrderEnd, isCharge = false): Promise<void> {
    if (end.is === 'awaited') this.awaitEnd();
    await this.dialogs.tell(end, isCharge);
    // The end of a session closes dialogs as well.
    const isRead = end.is !== 'awaited' && this.isSignedIn();
    if (isRead) this.pointsOrders.forget();
  }

  private awaitEnd(): void {
    if (this.isAwaited) return;
    this.isAwaited = true;
    pauseOrNetwork(pause)
      .pipe(
        switchMap(() => this.pointsOrders.findEarlier()),
        repeat(),
        first((end) => end?.is !== 'awaited'),
        takeUntil(this.signedOut$),
        finalize(() => (this.isAwaited = false)),
      )
      .subscribe((end) => end && void this.conclude(end));
  }
}
