import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { isSameDay, parseISO } from 'date-fns';
import { catchError, filter, of, switchMap, take } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { cartSetDeliveryDate, selectCart } from '#app/cart/index';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { CurrentCenter } from '#app/depots/index';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';

/** The day on which the order comes, and the days that may be chosen. */
@Injectable()
export class DeliveryDay {
  private readonly alertService = inject(AlertService);
  private readonly dateFormatParserService = inject(DateFormatParserService);
  private readonly features = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  readonly center = toSignal(inject(CurrentCenter).center());
  /** The day alone: its time would make it another day west of Greenwich. */
  readonly estimated = computed(() => {
    const ofCart = this.isOnline() && this.cart().estimatedDeliveryDate.value;
    return (ofCart || this.center()?.estimatedDeliveryDate)?.slice(0, 10);
  });
  /** Each at the beginning of its day; null until they are known. */
  readonly available = signal<Date[] | null>(null);
  readonly selected = signal<Date | null>(null);

  readonly isWeek = computed(() => Boolean(this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage));
  readonly isRequired = computed(() => Boolean(this.settings()?.preferredDeliveryDateIsRequired));
  readonly canBeChosen = computed(
    () => this.features.SelectDeliveryDate && !this.settings()?.hidePreferredDeliveryDateOnCheckoutPage,
  );
  /** An order sent now would go without the day that is about to be proposed. */
  readonly isLoading = computed(
    () => this.cart().items.length > 0 && this.canBeChosen() && !this.isWeek() && !this.available(),
  );

  constructor() {
    if (!this.features.SelectDeliveryDate || this.isWeek()) return;
    this.store
      .select(selectCart)
      .pipe(
        filter(({ items }) => items.length > 0),
        take(1),
        switchMap(() => this.read()),
        takeUntilDestroyed(),
      )
      .subscribe((days) => {
        this.available.set(days.map((day) => parseISO(day.slice(0, 10))));
        this.propose();
      });
  }

  choose(day: Date): void {
    this.selected.set(day);
    this.store.dispatch(cartSetDeliveryDate(this.dateFormatParserService.getFormattedDeliveryDate(day)));
  }

  readonly isDisabled = (day: Date): boolean =>
    !this.available()?.some((available) => available.getTime() === day.getTime());

  private read() {
    if (!this.isOnline()) return of(this.center()?.availableDeliveryDates ?? []);
    return this.kavApiCartsService.getDeliveryDates('').pipe(
      tellFailure(this.alertService),
      catchError(() => of([])),
    );
  }

  private propose(): void {
    const proposes =
      this.settings()?.setPreferredDeliveryDateOnCheckoutPage &&
      !this.features.ShowAndCalculateExpectedDeliveryTime;
    if (!proposes || this.selected()) return;
    const days = this.available() ?? [];
    const estimated = this.estimated();
    const onTime = estimated && days.find((day) => isSameDay(day, parseISO(estimated)));
    const proposed = onTime || days[0];
    if (proposed) this.choose(proposed);
  }
}
