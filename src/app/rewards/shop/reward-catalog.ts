import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, map, Subject, switchMap, tap } from 'rxjs';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import type { RewardProduct } from '#app/api/loyalty/types';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { RewardsDepot } from '#app/depots/index';

/** What the shop offers. It keeps its depot, also when another tab chooses a new one. */
@Service({ autoProvided: false })
export class RewardCatalog {
  private readonly alertService = inject(AlertService);
  private readonly apiLoyaltyService = inject(ApiLoyaltyService);
  private readonly isOfOutlet = inject(FeaturesService).StoreIsRequiredForOutlet;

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
        switchMap((isOwnOnly) =>
          this.apiLoyaltyService
            .getCatalog({
              fulfillmentCenterId: this.isOfOutlet ? null : this.depot?.id,
              distributorProductsOnly: isOwnOnly,
            })
            .pipe(
              map(({ products }) => products),
              tap({ error: () => this.noteFailure(!isOwnOnly) }),
              catchError(() => EMPTY),
            ),
        ),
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

  /** The products from before stay, and so does what they were chosen by. */
  private noteFailure(wasOwnOnly: boolean): void {
    if (!this.products()) return this.hasFailed.set(true);
    this.isOwnOnly.set(wasOwnOnly);
    this.alertService.say('error', 'shared.errors.request-failed');
  }
}
