/*
 * Shows the outlet's orders, volume, value and slab discount for a period, with at most one box
 * open. The period goes into `OutletFigures`, which reads the server's answer, and the computed
 * signals here turn that answer into texts, shares and signs for the template. Metric, mode and
 * grouping only pick from the answer already read, so changing them asks for nothing new. The
 * constructor starts the first reading; a choice in the calendar replaces the period and reads
 * again.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addDays, startOfDay } from 'date-fns';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrencyFormat, selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { titleCase } from '#app/core/text/string-helpers';
import { Permissions } from '#app/core/session/permissions';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { trackingData } from '#app/ui/bem';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import { type DateRange, lastMonths } from '#app/ui/calendar/date-range';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectPercent } from '#app/ui/pipes/percent';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { keepSign } from '#app/ui/pipes/signs';
import { SelectComponent } from '#app/ui/select/select';
import { Tabs } from '#app/ui/tabs/tabs';
import { PageLink } from '../page-link';
import { FigureList, type FigureRow } from './figure-list';
import { type OrderMode, OutletFigures } from './outlet-figures';
import { PerfBox } from './perf-box';
import { localSlab, SlabDiscount } from './slab-discount';

/**
 * The common start of the translation keys; its last dot is part of it.
 */
const text = 'account.performance.';

type Box = 'totalOrdersCount' | 'orderVolume' | 'orderTotal' | 'slabDiscount';
/**
 * These names exist both on a group's totals and on its single items, so one key picks the sum and
 * the rows below it.
 */
type Amount = 'totalAmount' | 'totalQuantity' | 'totalVolume';

/**
 * Ties each metric to the field it is read from and to its column heading. `as const` keeps the
 * field names literal, without which they couldn't index a group's statistics.
 */
const metrics = {
  crates: { amount: 'totalQuantity', column: `${text}qnt-in-crates` },
  hectoliter: { amount: 'totalVolume', column: `${text}qnt-in-hectoliter` },
} as const;

/** How the outlet does at a glance: orders, volume and value of a period. */
@Component({
  selector: 'app-performance-page',
  imports: [
    BackButton,
    BasePage,
    FailedLoad,
    FigureList,
    NgTemplateOutlet,
    NxCalendarComponent,
    PageContent,
    PageLink,
    PerfBox,
    SelectComponent,
    SlabDiscount,
    Tabs,
    TranslatePipe,
  ],
  providers: [OutletFigures],
  templateUrl: './performance-page.html',
  styleUrl: './performance-page.css',
})
export class PerformancePage {
  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  protected readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly format = this.store.selectSignal(selectCurrencyFormat);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly textOf = injectTexts();
  private readonly percentText = injectPercent();
  private readonly userType = this.store.selectSignal(selectUserType);
  protected readonly figures = inject(OutletFigures);
  protected readonly trackingData = trackingData;
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly locale = inject(CalendarHelperService).getLocale();

  /** The one that was chosen last; the calendar is drawn anew when the network is back. */
  protected readonly period = signal(lastMonths(1));
  /**
   * One value for all boxes: opening another closes the former, and null means that all are
   * closed.
   */
  protected readonly openedBox = signal<Box | null>(null);

  protected readonly metricItems = computed(() =>
    (['crates', 'hectoliter'] as const).map((value) => ({
      value,
      name: this.textOf(`${text}metrics.${value}`),
    })),
  );
  protected readonly metric = signal<keyof typeof metrics>('crates');
  protected readonly chosenMetric = computed(() =>
    this.metricItems().find(({ value }) => value === this.metric()),
  );

  protected readonly modeItems = computed(() =>
    this.figures.modes().map((value) => ({ value, name: this.textOf(`${text}order-filters.${value}`) })),
  );
  protected readonly mode = signal<OrderMode>('online');
  /**
   * Undefined if the mode isn't listed, as 'total' would be while credit notes are switched off.
   */
  protected readonly chosenMode = computed(() => this.modeItems().find(({ value }) => value === this.mode()));

  /**
   * The ids are the names of the item lists in a group. `rowsOf` and `nameTitle` test for
   * 'productItems' alone and take anything else as brands.
   */
  protected readonly groupings = [
    { id: 'brandGroupItems', title: `${text}filters.brands` },
    { id: 'productItems', title: `${text}filters.sku` },
  ];
  /** Each box begins with the brands. */
  protected readonly grouping = linkedSignal<Box | null, string>({
    source: this.openedBox,
    // The source's value is ignored; its change is what counts. A grouping chosen by the user
    // therefore lasts until a box is opened or closed.
    computation: () => 'brandGroupItems',
  });

  protected readonly nameTitle = computed(
    () => `${text}items-list.${this.grouping() === 'productItems' ? 'product' : 'brands'}-name`,
  );

  protected readonly showsOrders = computed(() => this.settings()?.showTotalOrdersStatistic);
  protected readonly isSubDistributor = computed(() => this.userType() === UserType.SubDistributor);

  /**
   * The total is left out because it is the whole that the shares are taken of: with 30 online and
   * 10 offline of 40 orders, the rows get 75 and 25.
   */
  protected readonly countRows = computed(() =>
    this.figures
      .modes()
      .filter((mode) => mode !== 'total')
      .map((mode): FigureRow => ({
        name: this.textOf(`${text}orders-total.${mode}`),
        value: String(this.figures.countOf(mode)),
        share: 100 * this.figures.shareOf(mode),
      })),
  );
  /**
   * Each share is rounded on its own, so the texts needn't add up to 100: 12.5 and 87.5 become 13
   * and 88.
   */
  protected readonly shares = computed(() =>
    this.countRows().map(({ name, share }) => ({ name, share: this.percentText(Math.round(share)) })),
  );

  /**
   * Taken from all orders, whichever mode is chosen for the rows. The sign is tested on the
   * number, as the written text can't be compared.
   */
  protected readonly volume = computed(() => {
    const key = this.volumeKey();
    const amount = this.figures.of('total')[key];
    const unit = this.metric() === 'crates' ? 'full-Crates' : 'full-HL';
    const value = this.textOf(`${text}metrics.${unit}`, { count: this.write(key, amount) });
    return { value, isNegative: amount < 0 };
  });
  protected readonly value = computed(() => {
    const { totalAmount } = this.figures.of('total');
    return { value: this.write('totalAmount', totalAmount), isNegative: totalAmount < 0 };
  });
  protected readonly volumeKey = computed(() => metrics[this.metric()].amount);
  protected readonly volumeColumn = computed(() => metrics[this.metric()].column);

  /**
   * Without the feature the list is empty, which also leaves `target` undefined.
   */
  protected readonly targets = computed(() =>
    this.features.DisplayofPerformancevsTarget ? this.figures.targets() : [],
  );
  /**
   * Begins with the first category, and is undefined until the targets have arrived.
   */
  protected readonly target = linkedSignal(() => {
    // Read only to depend on it: each change of the open box brings the first category back.
    // Without this call the last chosen category would stay.
    this.openedBox();
    return this.targets()[0];
  });
  /**
   * Empty unless the slab box is the open one; a missing target gives an empty name to `localSlab`
   * instead of failing.
   */
  protected readonly slabName = computed(() =>
    this.openedBox() === 'slabDiscount'
      ? localSlab(this.target()?.slabName ?? '', this.textOf(`${text}slab`))
      : '',
  );

  /**
   * Hands over a function and not a range, so that a later `readAgain` works out the last month
   * afresh.
   */
  constructor() {
    this.figures.read(() => {
      // The page may have been open since yesterday.
      this.period.set(lastMonths(1));
      // Read back from the signal, so that the request and the calendar share one range.
      return this.period();
    });
  }

  protected toggle(box: Box): void {
    this.openedBox.update((opened) => (opened === box ? null : box));
  }

  /** The last day counts whole. */
  protected setDateRange(period: DateRange): void {
    const { fromDate, toDate } = period;
    // The calendar keeps the days as they were chosen; only the request gets the moved end.
    this.period.set(period);
    // An end of 14 May, 09:30, goes back to midnight and then on to 15 May, 00:00. `addDays`
    // counts calendar days, so the end stays at midnight when the clocks change. The new function
    // replaces the constructor's, and `readAgain` then keeps to these dates.
    this.figures.read(() => ({ fromDate, toDate: addDays(startOfDay(toDate), 1) }));
  }

  /**
   * Rows of the chosen mode and grouping for one kind of amount, with bars measured against the
   * largest row and not against the total.
   */
  protected rowsOf(key: Amount): FigureRow[] {
    const group = this.figures.of(this.mode());
    const items =
      this.grouping() === 'productItems'
        ? group.productItems.map((item) => ({ name: item.productName, amount: item[key] }))
        : group.brandGroupItems.map((item) => ({ name: item.brandGroup, amount: item[key] }));
    // The sizes count without their sign, as notes can be negative. The 0 at the end covers an
    // empty list, for which `Math.max` would give -Infinity; where all amounts are 0, the shares
    // below stay 0 instead of dividing by it.
    const greatest = Math.max(...items.map(({ amount }) => Math.abs(amount)), 0);
    // `toSorted` copies, so the answer held by `OutletFigures` keeps its order. Amounts of 10, -20
    // and 50 come out as 50, 10 and -20, with bars of 20 for the 10 and 40 for the -20.
    return items
      .toSorted((one, other) => other.amount - one.amount)
      .map(({ name, amount }) => ({
        name: titleCase(name),
        value: this.write(key, amount),
        share: greatest && (100 * Math.abs(amount)) / greatest,
        isNegative: amount < 0,
      }));
  }

  /**
   * The server's own sum for the chosen mode; the rows aren't added up here.
   */
  protected totalOf(key: Amount): { text: string; isNegative: boolean } {
    const amount = this.figures.of(this.mode())[key];
    return { text: this.write(key, amount), isNegative: amount < 0 };
  }

  /**
   * 'credit-note' and 'value' give the key ending in `total-credit-note-value`; for 'total' the
   * mode is dropped, which gives `total-value`.
   */
  protected totalTitle(kind: 'volume' | 'value'): string {
    const mode = this.mode();
    return `${text}items-list.total-${mode === 'total' ? '' : `${mode}-`}${kind}`;
  }

  /**
   * Box figures, sums and rows are all written here, so they look alike; the order counts in
   * `countRows` don't pass through it.
   */
  private write(key: Amount, amount: number): string {
    if (key === 'totalAmount') return this.currencyFormat.transform(amount, this.format());
    const quantity = writeQuantity(amount, this.format());
    return amount < 0 ? keepSign(quantity) : quantity;
  }
}
