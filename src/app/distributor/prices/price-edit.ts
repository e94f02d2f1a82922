import { computed, inject, Injectable, signal } from '@angular/core';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, createAction, Store } from '@ngrx/store';
import { filter, finalize, firstValueFrom, map, type Observable, of, switchMap, takeUntil } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { ProductAvailability } from '#app/api/distributor/types';
import { settleAsDone } from '#app/api/lost-answer';
import { KavApiPriceManagementService } from '#app/api/prices/client';
import type { ProductPriceUpdate } from '#app/api/prices/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { tellFailure } from '#app/core/messages/tell-failure';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { withPayload } from '#app/core/store/operators';
import {
  asUpdate,
  Buyer,
  buyers,
  noPrices,
  Prices,
  pricesOf,
  readPrice,
  withPrice,
  writePrice,
} from './product-prices';

/** What the server has now. The dialog may have been closed before. */
export const pricesSaved = createAction('DISTRIBUTOR_PRICES_SAVED', withPayload<ProductPriceUpdate>);

/** What has become of prices that somebody has saved. */
interface PriceStep {
  /** What the server has now. */
  prices: ProductPriceUpdate;
  /** They are no longer as their user has read them, and nothing was saved. */
  hasChanged: boolean;
}

type SetPrices = readonly (readonly [buyer: Buyer, price: number])[];

const withAll = (before: Prices, set: SetPrices): Prices =>
  set.reduce((prices, [buyer, price]) => withPrice(prices, buyer, price), before);
const areSame = (some: Prices, others: Prices) => buyers.every((buyer) => some[buyer] === others[buyer]);

/** The prices of a product while a distributor sets them, one field at a time. */
@Injectable()
export class PriceEdit {
  private readonly actions = inject(ActionsSubject);
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly pricesApi = inject(KavApiPriceManagementService);
  private readonly store = inject(Store);
  private readonly userType = this.store.selectSignal(selectUserType);

  readonly currency = this.store.selectSignal(selectCurrencyFormat);
  readonly decimals = computed(
    () =>
      this.currency() ?? { currencySymbol: '', decimalDigits: 0, decimalSeparator: '.', groupSeparator: '' },
  );
  /** He has one price, for all, and its field is always open. */
  readonly isSubDistributor = computed(() => this.userType() === UserType.SubDistributor);

  private productId = '';
  /** By which messages name the product: its dialog may be closed by then. */
  private name = '';
  private readonly saved = signal(noPrices);
  /** What was set here, the latest last. One that is taken back gives back the saved price that it had ended. */
  private readonly set = signal<SetPrices>([]);
  readonly prices = computed(() => withAll(this.saved(), this.set()));
  readonly opened = signal<Buyer | null>(null);
  readonly typed = signal('');
  /** Whose price was set last. */
  readonly lastSet = signal<Buyer | null>(null);

  private readonly typedPrice = computed(() => readPrice(this.typed(), this.decimals()));
  readonly canSet = computed(() => this.typed() !== '' && this.typedPrice() !== null);
  /** The prices with what stands in the open field. */
  private readonly next = computed(() => {
    const [prices, buyer, price] = [this.prices(), this.opened(), this.typedPrice()];
    if (!buyer || price === null || price === prices[buyer]) return prices;
    // A price is taken away with its own button, not by leaving its field empty.
    return this.isSubDistributor() || this.canSet() ? this.withNew(prices, buyer, price) : prices;
  });
  readonly hasChanges = computed(() => !areSame(this.next(), this.saved()));
  /** Whether the price in the open field ends those of others, of which nobody has been told yet. */
  readonly endsOthers = computed(() =>
    buyers.some((buyer) => buyer !== this.opened() && this.prices()[buyer] && !this.next()[buyer]),
  );
  readonly isSaving = signal(false);
  /** What has to come before anybody saves. A translation key. */
  readonly missing = computed(() => {
    const isOpen = this.isSubDistributor() ? this.typedPrice() === null : this.opened() !== null;
    if (isOpen) return 'distributor.product-price-modal.price-first';
    return this.hasChanges() ? null : 'order-details.edit.unchanged';
  });
  readonly canSave = computed(() => this.missing() === null && !this.isSaving());

  begin(product: ProductAvailability): void {
    this.productId = product.productId;
    this.name = product.productName;
    this.saved.set(pricesOf(product));
    this.set.set([]);
    if (this.isSubDistributor()) this.open('all-customers');
  }

  open(buyer: Buyer): void {
    this.opened.set(buyer);
    this.typed.set(writePrice(this.prices()[buyer], this.decimals()));
  }

  /** Takes over what stands in the open field. */
  finish(): void {
    const [buyer, price] = [this.opened(), this.typedPrice()];
    if (!buyer || price === null) return;
    this.put(buyer, price);
    this.lastSet.set(price ? buyer : null);
    this.opened.set(null);
  }

  clear(buyer: Buyer): void {
    this.put(buyer, 0);
    this.lastSet.set(null);
  }

  /** Null when the server has refused, and for a second press. */
  async save(): Promise<PriceStep | null> {
    if (this.isSaving()) return null;
    this.isSaving.set(true);
    const before = this.saved();
    // Those that only end with another one are nobody's wish.
    const wished = buyers.filter(
      (buyer) => buyer === this.opened() || this.set().some(([one]) => one === buyer),
    );
    const newerSaved = this.actions.pipe(
      ofType(pricesSaved),
      filter(({ payload }) => payload.productId === this.productId),
      map(({ payload }) => pricesOf(payload)),
      filter((prices) => wished.some((buyer) => prices[buyer] !== before[buyer])),
    );
    const look = this.attendance.unasked(this.distributorsApi.getProductAvailabilities());
    const request = look.pipe(
      switchMap((products): Observable<PriceStep> => {
        const product = products.find(this.isProduct);
        const now = product ? pricesOf(product) : before;
        const wanted = this.onTopOf(now);
        // What others have set meanwhile stays, or is read before it ends.
        if (buyers.some((buyer) => now[buyer] !== before[buyer] && now[buyer] !== wanted[buyer])) {
          this.saved.set(now);
          return of({ prices: asUpdate(this.productId, now), hasChanged: true });
        }
        const update = asUpdate(this.productId, wanted);
        const isSet = (products: readonly ProductAvailability[]) =>
          products.some((found) => this.isProduct(found) && areSame(pricesOf(found), pricesOf(update)));
        return settleAsDone(
          this.pricesApi.updateProductPrices([update]),
          look,
          isSet,
          tellDoubt(this.alertService, this.name),
        ).pipe(map(() => ({ prices: update, hasChanged: false })));
      }),
      // Nobody waits for a price any more once the same buyer has a newer one.
      takeUntil(newerSaved),
      tellFailure(this.alertService, this.name),
      finalize(() => this.isSaving.set(false)),
    );
    return firstValueFrom(request).catch(() => null);
  }

  private put(buyer: Buyer, price: number): void {
    const now = this.prices();
    const others = this.set().filter(([other]) => other !== buyer);
    // What was set here and has ended since does not come back.
    const left = price ? others : others.filter(([other, set]) => set === now[other]);
    const isThere = withAll(this.saved(), left)[buyer] === price;
    this.set.set(isThere ? left : [...left, [buyer, price]]);
  }

  private readonly isProduct = ({ productId }: ProductAvailability): boolean => productId === this.productId;

  /** The server takes all prices of a product, and a colleague or a price file may have set the others since. */
  private onTopOf(now: Prices): Prices {
    const [before, wanted] = [this.saved(), this.next()];
    return buyers
      .filter((buyer) => wanted[buyer] !== before[buyer])
      .reduce((prices, buyer) => this.withNew(prices, buyer, wanted[buyer]), now);
  }

  /** The prices of groups are not a sub-distributor's to end. */
  private withNew(prices: Prices, buyer: Buyer, price: number): Prices {
    return this.isSubDistributor() ? { ...prices, [buyer]: price } : withPrice(prices, buyer, price);
  }
}
