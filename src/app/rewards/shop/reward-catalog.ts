import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, Subject, switchMap, tap } from 'rxjs';
import type { RewardProduct } from '#app/api/loyalty/types';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { RewardsDepot } from '#app/depots/index';
import { RewardsService } from '../parts/rewards-service';

/** What the shop offers. It keeps its depot, also when another tab chooses a new one. */
@Service({ autoProvided: false })
export class RewardCatalog {
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly rewardsService = inject(RewardsService);

  readonly depot = inject(RewardsDepot).read();
  /** Null until the first ones have arrived. */
  readonly products = signal<readonly RewardProduct[] | null>(null);
  readonly hasFailed = signal(false);
  /** Only what the depot sells itself. */
  readonly isOwnOnly = signal(false);

  private readonly requests = new Subject<boolean>();

  constructor() {
    this.requests
      .pipe(
        switchMap((isOwnOnly) => {
          const isRenewal = this.products() !== null && this.attendance.isUnasked;
          return this.rewardsService.getProducts(this.depot, isOwnOnly).pipe(
            tap({ error: () => isRenewal || this.noteFailure(!isOwnOnly) }),
            catchError(() => EMPTY),
          );
        }),
        takeUntilDestroyed(),
      )
      .subscribe((products) => this.products.set(products));
  }

  load(isOwnOnly = this.isOwnOnly()): void {
    this.alertService.withdraw('shared.errors.request-failed');
    this.hasFailed.set(false);
    this.isOwnOnly.set(isOwnOnly);
    this.requests.next(isOwnOnly);
  }

  /** Nobody has asked for this, so a failure leaves the products that stand. */
  renew(): void {
    if (this.products()) this.attendance.readUnasked(() => this.requests.next(this.isOwnOnly()));
  }

  /** The products from before stay, and so does what they were chosen by. */
  private noteFailure(wasOwnOnly: boolean): void {
    if (!this.products()) return this.hasFailed.set(true);
    this.isOwnOnly.set(wasOwnOnly);
    this.alertService.say('error', 'shared.errors.request-failed');
  }
}
