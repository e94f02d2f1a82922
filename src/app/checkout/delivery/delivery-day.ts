import { computed, effect, inject, Injectable, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, map, Observable, switchMap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { cartSetDeliveryDate, isMassOrder, OrderSender, selectCart } from '#app/cart/index';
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
import { OrderRemarks } from '../remarks/order-remarks';

const stillToCome = (days: readonly (Date | null)[]): Date[] =>
  days.filter((day) => day !== null).filter((day) => day >= today());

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
  private readonly orderSender = inject(OrderSender);
  private readonly store = inject(Store);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly remarks = inject(OrderRemarks).shown;
  private readonly written = computed(() => this.remarks().preferredDeliveryDate);

  readonly depot = this.store.selectSignal(selectDepot);
  /** Only the simulation of the order finds out when it can come. */
  readonly comesFromSimulation = computed(
    () =>
      this.simulation.worksOut !== null &&
      Boolean(this.appSettings().hidePreferredDeliveryDateUntilOrderSimulation),
  );
  readonly estimated = computed(() => {
    if (this.comesFromSimulation()) return readDay(this.simulated());
    const ofCart = this.isOnline() && this.cart().estimatedDeliveryDate.value;
    return readDay(ofCart || this.depot()?.estimatedDeliveryDate);
  });
  readonly selected = computed(() => readDay(this.written()));
  private readonly tries = signal(1);
  /** Which days the server is asked for; without the network none. */
  private readonly query = computed(() => {
    const from = this.comesFromSimulation() ? this.simulated() : '';
    const isWanted = this.isOnline() && this.isOneDay() && !this.isWeek();
    return isWanted && from !== null ? { from, tries: this.tries() } : null;
  });
  /** A new question forgets the last answer, which may be from before hours without the network. */
  private readonly served = linkedSignal<object | null, Date[] | null>({
    source: this.query,
    computation: (query, before) => (query ? null : (before?.value ?? null)),
  });
  /** Each at the beginning of its day; null until they are known. */
  readonly available = computed(() => {
    const served = this.served();
    if (this.isOnline()) return served;
    const offered = stillToCome(this.depot()?.availableDeliveryDates?.map(readDay) ?? []);
    // The days of a moment ago are better than none.
    const left = offered.length ? offered : stillToCome(served ?? []);
    // The depot's list is from the start of the client, and the chosen day may be newer. It stays.
    return [...left, ...stillToCome([this.selected()])];
  });
  private readonly hasMissed = signal(false);
  /** The days did not arrive, even after several requests. */
  readonly hasFailed = computed(() => this.isOnline() && this.hasMissed());

  /** What the distributor wants to be known before a day is chosen. */
  readonly message = computed(() => this.settings()?.pagesInformationMessages?.checkoutPageMessage);
  readonly isWeek = computed(() => Boolean(this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage));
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
    () => this.isOneDay() && this.canBeChosen() && !this.isWeek() && !this.available() && !this.hasFailed(),
  );

  /** The day that the customer gets unless he says something. */
  private readonly proposal = computed(() => {
    const { ShowAndCalculateExpectedDeliveryTime } = this.features;
    const isWanted =
      this.settings()?.setPreferredDeliveryDateOnCheckoutPage &&
      !ShowAndCalculateExpectedDeliveryTime &&
      !this.dayCheck.gone();
    return isWanted ? (this.find(this.estimated()) ?? this.available()?.[0] ?? null) : null;
  });
  private proposed: Date | null = null;
  /** By the customer, on this page. */
  private picked: Date | null = null;

  constructor() {
    localStorage.removeItem(StorageKey.EstimatedDeliveryDate);
    effect(() => {
      const date = this.simulated();
      if (date && this.comesFromSimulation()) localStorage.setItem(StorageKey.EstimatedDeliveryDate, date);
    });
    this.dayCheck.begin();
    if (!this.features.SelectDeliveryDate) return;
    // The chosen day has gone while the page stood open. No other one takes its place by itself.
    effect(() => {
      if (!this.dayCheck.gone()) return;
      untracked(() => {
        this.take(null);
        this.readAgain();
      });
    });
    effect(() => {
      if (!this.available() || !this.isOneDay() || this.isWeek() || this.orderSender.isPressed()) return;
      const chosen = this.selected();
      const isOwn = chosen !== null && !meansSameDay(chosen, this.proposed);
      if ((isOwn && this.find(chosen)) || meansSameDay(chosen, this.proposal())) return;
      // One from before a reload, or of an order that came back, gives way to a proposal.
      const isMissed = isOwn && (meansSameDay(chosen, this.picked) || !this.proposal());
      if (isMissed && this.canBeChosen()) untracked(() => this.dayCheck.lose(chosen));
      // Once the customer has to choose anew, nothing is proposed any more.
      this.proposed = this.proposal();
      untracked(() => this.take(this.proposed));
    });
    toObservable(this.query)
      .pipe(
        switchMap((wanted) => (wanted ? this.read(wanted.from) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((days) => this.served.set(days));
  }

  readAgain(): void {
    this.tries.update((tries) => tries + 1);
  }

  choose(day: Date): void {
    this.proposed = null;
    this.picked = day;
    this.dayCheck.settle();
    this.take(day);
  }

  /** Any day is fine. */
  clear(): void {
    this.dayCheck.begin();
    this.dayCheck.settle();
    this.take(null);
  }

  readonly isDisabled = (day: Date): boolean =>
    !this.available()?.some((available) => available.getTime() === day.getTime());

  private take(day: Date | null): void {
    const text = day ? this.dateFormatParserService.getFormattedDeliveryDate(day) : '';
    this.store.dispatch(cartSetDeliveryDate(text));
  }

  private find(wanted: Date | null): Date | undefined {
    return this.available()?.find((day) => meansSameDay(day, wanted));
  }

  private read(from: string): Observable<Date[]> {
    this.hasMissed.set(false);
    return this.kavApiCartsService.getDeliveryDates(from).pipe(
      retryWithPauses(2, 1000),
      tellFailure(this.alertService),
      map((days) => days.map(readDay).filter((day) => day !== null)),
      catchError(() => {
        this.hasMissed.set(true);
        return EMPTY;
      }),
    );
  }
}
