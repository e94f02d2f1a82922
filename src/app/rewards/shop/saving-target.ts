/*
 * Keeps the id of the product an outlet saves for and looks up the product in the catalog's list.
 * `load` reads the id from the server; `choose` and `giveUp` go through `change`, which sends the
 * new status and then reads the id again, so the server's answer decides what counts as chosen. It
 * is not provided by itself: `RewardShop` lists it together with the `RewardCatalog` it reads.
 */
import { computed, inject, linkedSignal, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, finalize, map, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import { LoyaltySubscriptionStatus, type RewardProduct } from '#app/api/loyalty/types';
import { ProductService } from '#app/catalog/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { firstTruthy } from '#app/core/store/operators';
import { RewardCatalog } from './reward-catalog';

/** The product that the outlet saves its points for. */
@Service({ autoProvided: false })
export class SavingTarget {
  private readonly alertService = inject(AlertService);
  private readonly apiLoyaltyService = inject(ApiLoyaltyService);
  private readonly catalog = inject(RewardCatalog);
  private readonly productService = inject(ProductService);
  /**
   * Waits for a user to be there. The outlet of the contact goes before that of the user, and
   * without either the id is an empty string.
   */
  private readonly outletId$ = inject(Store)
    .select(selectAuthUser)
    .pipe(
      firstTruthy(),
      map(({ contact, outlet }) => (contact?.outlet ?? outlet)?.id ?? ''),
    );

  readonly isOffered = inject(FeaturesService).LoyaltyProductSubscription;
  readonly isChanging = signal(false);
  private readonly productId = signal<string | null>(null);
  readonly isChosen = computed(() => this.productId() !== null);
  /** Also while the list leaves it out. Null where this shop doesn't offer it: it was chosen in another one. */
  readonly product = linkedSignal<string | null, RewardProduct | null | undefined>({
    source: () => this.productId(),
    // Suppose 'a' was found and the next list lacks it: the id is the same, so the earlier product
    // stays. If 'a' was never found, a full list gives null, while one with `isOwnOnly` gives
    // undefined, since its absence there proves nothing. A new id starts without a memory.
    computation: (id, previous) => {
      const products = this.catalog.products();
      if (!id || !products) return undefined;
      const known = previous?.source === id ? previous.value : undefined;
      const found = products.find((product) => product.id === id) ?? known;
      return found === undefined && !this.catalog.isOwnOnly() ? null : found;
    },
  });

  load(): void {
    if (this.isOffered) this.read().subscribe();
  }

  choose(productId: string): void {
    this.change(productId, LoyaltySubscriptionStatus.Subscribed);
  }

  giveUp(): void {
    const productId = this.productId();
    // Nothing is sent when no product is chosen.
    if (productId) this.change(productId, LoyaltySubscriptionStatus.Unsubscribed);
  }

  private change(productId: string, status: 1 | 2): void {
    // One change at a time: a second press before the first is finished is ignored.
    if (this.isChanging()) return;
    this.isChanging.set(true);
    // A reply other than 1 becomes an error and so takes the way of a failed request: the id is
    // not read again and the page does not scroll. `finalize` clears the flag after success and
    // failure alike.
    this.outletId$
      .pipe(
        switchMap((outletId) => this.productService.onSubscribe(productId, outletId, status)),
        switchMap((reply) => (reply === 1 ? this.read() : throwError(() => new Error('Refused')))),
        tellFailure(this.alertService),
        finalize(() => this.isChanging.set(false)),
      )
      .subscribe({ next: () => window.scrollTo({ top: 0 }), error: () => undefined });
  }

  /** The server answers with an error where there is none. */
  private read(): Observable<string | null> {
    // `catchError` stands before `tap`, so a failed request sets the id too, to null, and reaches
    // `load` and `change` as a value and not as an error.
    return this.outletId$.pipe(
      switchMap((outletId) => this.apiLoyaltyService.getLoyaltySubscriptionByOuteltId(outletId)),
      map(({ productId }) => productId),
      catchError(() => of(null)),
      tap((productId) => this.productId.set(productId)),
    );
  }
}
