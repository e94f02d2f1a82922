import { computed, DestroyRef, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, Store } from '@ngrx/store';
import {
  catchError,
  EMPTY,
  firstValueFrom,
  forkJoin,
  map,
  Observable,
  of,
  Subscription,
  switchMap,
} from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { DistributorSettings, ProductAvailability } from '#app/api/distributor/types';
import { settleAsDone } from '#app/api/lost-answer';
import { KavApiSettingsService } from '#app/api/settings/client';
import type { StoreSettings } from '#app/api/settings/types';
import { StorageKey } from '#app/core/config/storage-key';
import { Attendance } from '#app/core/inactivity/attendance';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { tellFailure } from '#app/core/messages/tell-failure';
import { keptWork } from '#app/core/session/kept-work';
import { settingsStorePending } from '#app/core/settings/actions';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { patched } from '#app/core/store/unchanged';
import { pricesSaved } from '../prices/price-edit';

/** How a product is offered to customers. */
type Offer = Pick<ProductAvailability, 'isAvailable' | 'allowPreorder' | 'isActive'>;

/** What a distributor has chosen and not saved. */
interface Unsaved {
  switched: [productId: string, Partial<Offer>][];
  display: Partial<DistributorSettings>;
}

const offerOf = ({ allowPreorder, isActive, isAvailable }: Offer): Offer => ({
  allowPreorder,
  isActive,
  isAvailable,
});

/** What is wanted otherwise than the server has it. */
const differing = <Thing extends object>(wanted: Partial<Thing>, known: Thing): Partial<Thing> =>
  Object.fromEntries(
    Object.entries(wanted).filter(([name, value]) => value !== known[name as keyof Thing]),
  ) as Partial<Thing>;

const isEmpty = (change: object): boolean => !Object.keys(change).length;

const displayOf = (settings?: StoreSettings | null): DistributorSettings => ({
  displayOutOfStockProductsInCustomersCatalog: Boolean(settings?.displayOutOfStockProductsInCustomersCatalog),
  displayIndicatorForOutOfStockProductsInCustomersCatalog: Boolean(
    settings?.displayIndicatorForOutOfStockProductsInCustomersCatalog,
  ),
});

/**
 * The products of a distributor and what his customers see of them. A switch that he has not saved lies over what the
 * server has, so neither forgets what the other one does meanwhile.
 */
@Injectable()
export class CatalogChanges {
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly settingsApi = inject(KavApiSettingsService);
  private readonly store = inject(Store);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);
  private readonly textOf = injectTexts();

  private readonly kept = keptWork<Unsaved>(StorageKey.unsavedCatalog);
  private readonly left = this.kept.take();
  private readonly known = signal<readonly ProductAvailability[]>([]);
  private readonly switched = signal<ReadonlyMap<string, Partial<Offer>>>(new Map(this.left?.switched));
  private readonly confirmedDisplay = linkedSignal(() => displayOf(this.storeSettings()));
  private readonly chosenDisplay = signal<Partial<DistributorSettings>>(this.left?.display ?? {});
  private readonly failed = signal(false);
  private saving?: Promise<boolean>;
  private renewal = Subscription.EMPTY;

  /** Before the products are here, nobody can say how many there are. */
  readonly haveArrived = signal(false);
  readonly products = computed(() =>
    this.known().map((record) =>
      patched<ProductAvailability>(record, this.switched().get(record.productId) ?? {}),
    ),
  );
  readonly hasFailed = this.failed.asReadonly();
  readonly display = computed(() => ({ ...this.confirmedDisplay(), ...this.chosenDisplay() }));

  readonly changed = computed(() =>
    this.products().filter((product, place) => product !== this.known()[place]),
  );
  private readonly isDisplayChanged = computed(
    () => !isEmpty(differing(this.chosenDisplay(), this.confirmedDisplay())),
  );
  readonly exist = computed(() => this.changed().length > 0 || this.isDisplayChanged());

  constructor() {
    // Prices are saved in a dialog of their own, so the server has them already.
    inject(ActionsSubject)
      .pipe(ofType(pricesSaved), takeUntilDestroyed())
      .subscribe(({ payload: { productId, priceForAllCustomers, userGroupPrices } }) =>
        this.learn(productId, { priceForAllCustomers, userGroupPrices }),
      );
    inject(DestroyRef).onDestroy(() => this.kept.keep(this.unsaved()));
  }

  load(): void {
    this.failed.set(false);
    this.distributorsApi.getProductAvailabilities().subscribe({
      next: (products) => {
        this.known.set(products);
        this.haveArrived.set(true);
      },
      error: () => this.failed.set(true),
    });
  }

  /** Nobody has asked for a renewal, so one that fails leaves the products as they are. */
  renew(): void {
    this.renewal = this.distributorsApi
      .getProductAvailabilities()
      .pipe(catchError(() => EMPTY))
      .subscribe((products) => this.known.set(products));
  }

  offer({ productId }: ProductAvailability, change: Partial<Offer>): void {
    this.keep(productId, { ...this.switched().get(productId), ...change });
  }

  choose(display: Partial<DistributorSettings>): void {
    this.chosenDisplay.update((before) => differing({ ...before, ...display }, this.confirmedDisplay()));
  }

  undo(): void {
    this.switched.set(new Map());
    this.chosenDisplay.set({});
  }

  /**
   * Tells whether the server has all changes now. A second press waits for the first one's answer, and sends what was
   * switched since.
   */
  async save(): Promise<boolean> {
    if (this.saving) return (await this.saving) && (!this.exist() || this.save());
    this.saving = this.send().finally(() => (this.saving = undefined));
    return this.saving;
  }

  /** By which messages name it: somebody may be setting a price by then. */
  private get name(): string {
    return this.textOf('shared.nav.my-catalog');
  }

  private async send(): Promise<boolean> {
    const offers = this.changed().length ? this.sendOffers() : of([]);
    const settings = this.isDisplayChanged() ? this.sendDisplay() : of(null);
    try {
      const [saved, display] = await firstValueFrom(
        forkJoin([offers, settings]).pipe(tellFailure(this.alertService, this.name)),
      );
      saved.forEach((record) => this.confirm(record));
      if (display) {
        this.confirmedDisplay.set(display);
        // Switches that were turned meanwhile are still to be saved.
        this.choose({});
        this.store.dispatch(settingsStorePending());
      }
      return true;
    } catch {
      return false;
    }
  }

  /** The server takes whole records, whose prices may have changed since they were read. */
  private sendOffers(): Observable<readonly ProductAvailability[]> {
    return this.distributorsApi.getProductAvailabilities().pipe(
      switchMap((products) => {
        this.known.set(products);
        const records = this.changed();
        if (!records.length) return of(records);
        const offers = new Map(records.map((record) => [record.productId, offerOf(record)]));
        const areSwitched = (found: readonly ProductAvailability[]) =>
          found.every((record) => isEmpty(differing<Offer>(offers.get(record.productId) ?? {}, record)));
        return settleAsDone(
          this.distributorsApi.updateProductAvailabilities(records),
          this.attendance.unasked(this.distributorsApi.getProductAvailabilities()),
          areSwitched,
          tellDoubt(this.alertService, this.name),
        ).pipe(map(() => records));
      }),
    );
  }

  /** The server takes both switches, and a colleague may have turned the other one since. */
  private sendDisplay(): Observable<DistributorSettings> {
    const look = this.settingsApi.getStoreSettingsNow();
    return look.pipe(
      switchMap((now) => {
        const display = { ...displayOf(now), ...this.chosenDisplay() };
        return settleAsDone(
          this.distributorsApi.updateDistributorSettings(display),
          this.attendance.unasked(look),
          (settings) => isEmpty(differing(display, displayOf(settings))),
          tellDoubt(this.alertService, this.name),
        ).pipe(map(() => display));
      }),
    );
  }

  /** What was switched while the record was on its way is still to be saved. */
  private confirm({ allowPreorder, isActive, isAvailable, productId }: ProductAvailability): void {
    const wanted = this.products().find((product) => product.productId === productId);
    this.learn(productId, { allowPreorder, isActive, isAvailable });
    if (wanted) this.keep(productId, offerOf(wanted));
  }

  /** By the end of a session the store has forgotten what the server had. */
  private unsaved(): Unsaved | null {
    const [switched, display] = [[...this.switched()], this.chosenDisplay()];
    const isSaved = switched.every(([, offer]) => isEmpty(offer)) && isEmpty(display);
    return isSaved ? null : { switched, display };
  }

  private keep(productId: string, wanted: Partial<Offer>): void {
    const record = this.known().find((product) => product.productId === productId);
    if (record) this.switched.update((all) => new Map([...all, [productId, differing(wanted, record)]]));
  }

  private learn(productId: string, change: Partial<ProductAvailability>): void {
    // A renewal that is on its way may bring an older record.
    this.renewal.unsubscribe();
    this.known.update((products) =>
      products.map((product) => (product.productId === productId ? { ...product, ...change } : product)),
    );
  }
}
