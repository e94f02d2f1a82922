import { computed, effect, inject, Injectable, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, map, Observable, of, switchMap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { cartSetDeliveryDate, isMassOrder, selectCart } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { meansSameDay, readDay, today } from '#app/core/dates/date-reading';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { retryWithPauses } from '#app/core/store/operators';
import { selectDepot } from '#app/depots/index';
import { OrderSimulation } from '../placing/order-simulation';
import { DayCheck } from './day-check';
import { KeptRemarks } from '../remarks/kept-remarks';

/** The day on which the order comes, and the days that may be chosen. */
@Injectable()
export class DeliveryDay {
  private readonly alertService = inject(AlertService);
  private readonly dayCheck = inject(DayCheck);
  private readonly dateFormatParserService = inject(DateFormatParserService);
  private readonly features = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly simulation = inject(OrderSimulation);
  private readonly simulated = this.simulation.deliveryDate;
  private readonly store = inject(Store);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly isPicked = signal(false);
  /** From before a reload of the page. */
  private readonly kept = readDay(inject(KeptRemarks).remarks.preferredDeliveryDate);

  readonly depot = this.store.selectSignal(selectDepot);
  /** Only the simulation of the order finds out when it can come. */
  private readonly comesFromSimulation = computed(
    () =>
      this.simulation.worksOut !== null &&
      Boolean(this.appSettings().hidePreferredDeliveryDateUntilOrderSimulation),
  );
  readonly estimated = computed(() => {
    if (this.comesFromSimulation()) return readDay(this.simulated());
    const ofCart = this.isOnline() && this.cart().estimatedDeliveryDate.value;
    return readDay(ofCart || this.depot()?.estimatedDeliveryDate);
  });
  /** Each at the beginning of its day; null until they are known. */
  readonly available = signal<Date[] | null>(null);
  private readonly tries = signal(1);
  /** The days did not arrive, even after several requests. */
  readonly hasFailed = signal(false);

  /** What the distributor wants to be known before a day is chosen. */
  readonly message = computed(() => this.settings()?.pagesInformationMessages?.checkoutPageMessage);
  readonly isWeek = computed(() => Boolean(this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage));
  /** Any week can be had again after a reload, a day only when it is still among the available ones. */
  readonly selected = linkedSignal(() => (this.isWeek() ? this.kept : null));
  readonly isRequired = computed(() => Boolean(this.settings()?.preferredDeliveryDateIsRequired));
  /** Without the network nobody can be asked for others. */
  private readonly knowsNoDay = computed(
    () => !this.isOnline() && !this.isWeek() && this.available()?.length === 0,
  );
  readonly canBeChosen = computed(
    () =>
      this.features.SelectDeliveryDate &&
      (!this.settings()?.hidePreferredDeliveryDateOnCheckoutPage || this.isRequired()) &&
      (!this.knowsNoDay() || this.isRequired()) &&
      (!this.comesFromSimulation() || this.simulated() !== null),
  );
  /** Only a wish, which can be taken back. */
  readonly canBeCleared = computed(
    () =>
      this.features.ShowAndCalculateExpectedDeliveryTime && !this.isRequired() && this.selected() !== null,
  );
  /** The purchase orders of an uploaded cart have a week each. */
  private readonly isOneDay = computed(() => {
    const { items } = this.cart();
    return items.length > 0 && !isMassOrder(items);
  });
  /** An order sent now would go without the day that is about to be proposed. */
  readonly isLoading = computed(
    () => this.isOneDay() && this.canBeChosen() && !this.isWeek() && !this.available(),
  );

  constructor() {
    localStorage.removeItem(StorageKey.EstimatedDeliveryDate);
    effect(() => {
      const date = this.simulated();
      if (date && this.comesFromSimulation()) localStorage.setItem(StorageKey.EstimatedDeliveryDate, date);
    });
    this.dayCheck.begin();
    if (!this.features.SelectDeliveryDate) return;
    effect(() => {
      if (this.dayCheck.gone()) untracked(() => this.chooseAnew());
    });
    const wanted = computed(() => {
      const from = this.comesFromSimulation() ? this.simulated() : '';
      const isWanted = this.isOneDay() && !this.isWeek();
      if (!isWanted || from === null) return null;
      return { kept: this.isOnline() ? null : this.keptDays(), from, tries: this.tries() };
    });
    toObservable(wanted)
      .pipe(
        filter((query) => query !== null),
        switchMap(({ kept, from }) => this.read(kept, from)),
        takeUntilDestroyed(),
      )
      .subscribe((days) => {
        this.available.set(days);
        if (!this.isPicked()) this.propose();
      });
  }

  readAgain(): void {
    this.available.set(null);
    this.tries.update((tries) => tries + 1);
  }

  choose(day: Date): void {
    this.isPicked.set(true);
    this.dayCheck.settle();
    this.take(day);
  }

  /** Any day is fine. */
  clear(): void {
    this.dayCheck.begin();
    this.dayCheck.settle();
    this.empty();
  }

  readonly isDisabled = (day: Date): boolean =>
    !this.available()?.some((available) => available.getTime() === day.getTime());

  /** The chosen day has gone while the page stood open. No other one takes its place by itself. */
  private chooseAnew(): void {
    this.isPicked.set(true);
    this.empty();
    this.readAgain();
  }

  private empty(): void {
    this.selected.set(null);
    this.store.dispatch(cartSetDeliveryDate(''));
  }

  private take(day: Date): void {
    this.selected.set(day);
    this.store.dispatch(cartSetDeliveryDate(this.dateFormatParserService.getFormattedDeliveryDate(day)));
  }

  /** Those still to come that had been offered when the network was left, or at least the one that was chosen. */
  private keptDays(): Date[] {
    const offered = this.depot()?.availableDeliveryDates?.map(readDay) ?? [this.kept];
    return offered.filter((day): day is Date => day !== null && day >= today());
  }

  private read(kept: Date[] | null, from: string): Observable<Date[]> {
    this.hasFailed.set(false);
    // The days of a moment ago are better than none.
    if (kept) return kept.length || !this.available() ? of(kept) : EMPTY;
    return this.kavApiCartsService.getDeliveryDates(from).pipe(
      retryWithPauses(2, 1000),
      tellFailure(this.alertService),
      map((days) => days.map(readDay).filter((day) => day !== null)),
      catchError(() => {
        this.hasFailed.set(true);
        return of([]);
      }),
    );
  }

  private propose(): void {
    const days = this.available() ?? [];
    const find = (wanted: Date | null) => days.find((day) => meansSameDay(day, wanted));
    const kept = find(this.kept);
    if (kept) return this.choose(kept);
    if (this.kept) this.empty();
    const proposes =
      this.settings()?.setPreferredDeliveryDateOnCheckoutPage &&
      !this.features.ShowAndCalculateExpectedDeliveryTime;
    if (!proposes) return;
    const proposed = find(this.estimated()) || days[0];
    if (proposed) this.take(proposed);
  }
}
