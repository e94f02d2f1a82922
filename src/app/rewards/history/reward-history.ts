/*
 * Loads the operations of a period and type, and arranges them in one list or in two columns. Each
 * choice sets a signal and calls `load`, which renews the balance and starts `readOperations`; the
 * template then follows the answer through `lists`. An answer carries the type it was asked for,
 * so the lists fit what has arrived and not what has just been pressed. Orders are opened apart
 * from this, in a modal, with at most one request running.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { endOfDay, isSameDay } from 'date-fns';
import { map, Subscription } from 'rxjs';
import type { LoyaltyOperation, LoyaltyStatementQuery } from '#app/api/loyalty/types';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { BasePage, PageContent } from '#app/layout/index';
import { loyaltyPending } from '#app/loyalty/index';
import { OrderService } from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import { type DateRange, lastMonths } from '#app/ui/calendar/date-range';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { FiltersComponent } from '#app/ui/filters/filters';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PageRead } from '#app/ui/page-read';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { RewardsService } from '../parts/rewards-service';
import { RewardsTitle } from '../parts/rewards-title';
import { askForRewardTerms } from '../terms/ask-for-terms';
import { PointsOperation } from './points-operation';

type OperationType = NonNullable<LoyaltyStatementQuery['operationType']>;

/**
 * The order matters: the filters appear in it, and `lists` drops the first entry to get its two
 * columns.
 */
const types: { type: OperationType; text: string }[] = [
  { type: '', text: 'rewards.statuses.all' },
  { type: 'Crediting', text: 'rewards.statuses.crediting' },
  { type: 'Debiting', text: 'rewards.statuses.debiting' },
];

/** What the server sends of the other type does not belong to the list. */
const isOfType = (type: OperationType, { amount }: LoyaltyOperation): boolean =>
  !type || type === (amount < 0 ? 'Debiting' : 'Crediting');

/**
 * Keyed by type. An empty list of all has only a title, while a list of one type has a further
 * text.
 */
const emptyTexts = {
  '': { title: 'rewards.reward-history.empty.all', text: undefined },
  Crediting: {
    title: 'rewards.reward-history.empty.selected.received',
    text: 'rewards.reward-history.empty.sub-selected',
  },
  Debiting: {
    title: 'rewards.reward-history.empty.selected.spent',
    text: 'rewards.reward-history.empty.sub-selected',
  },
};

/** The points that an outlet has earned and spent. */
@Component({
  selector: 'app-reward-history',
  imports: [
    BackButton,
    BasePage,
    EmptyState,
    FailedLoad,
    FiltersComponent,
    NxCalendarComponent,
    PageContent,
    PointsOperation,
    RewardsTitle,
    TranslatePipe,
  ],
  templateUrl: './reward-history.html',
  styleUrl: './reward-history.css',
})
export class RewardHistory {
  private readonly alertService = inject(AlertService);
  private readonly modalService = inject(ModalService);
  private readonly orderService = inject(OrderService);
  private readonly rewardsService = inject(RewardsService);
  private readonly screen = inject(ScreenDimensionService);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  /**
   * Starts as an empty subscription, so that `openOrder` and the clean-up can unsubscribe without
   * checking for one.
   */
  private orderRequest = Subscription.EMPTY;

  protected readonly locale = inject(CalendarHelperService).getLocale();
  private readonly usualPeriod = signal(lastMonths(1));
  /**
   * Null until the user picks a period. From then on his choice holds, and the usual period has no
   * effect.
   */
  private readonly chosenPeriod = signal<DateRange | null>(null);
  protected readonly period = computed(() => this.chosenPeriod() ?? this.usualPeriod());
  private readonly type = signal<OperationType>('');
  /**
   * Takes a function, so that period and type are read anew each time it loads.
   */
  protected readonly operations = new PageRead(() => this.readOperations());

  protected readonly filters = computed(() =>
    types.map(({ type, text }) => ({ name: 'type', value: type, label: this.textOf(text) })),
  );
  /**
   * A list, as the filters expect it, with just the one entry whose value is the chosen type.
   */
  protected readonly checked = computed(() => this.filters().filter(({ value }) => value === this.type()));
  /** Wide screens show both kinds side by side. Whoever has chosen one before can still go back. */
  protected readonly canFilter = computed(() => !this.screen.upLg() || this.type() !== '');

  /**
   * Before the first answer there is one empty list. On a screen from `upMd` on, amounts of 50,
   * -20 and 0 become two columns, 50 and 0 as earned and -20 as spent; on a narrower one they stay
   * in one list. An empty answer gets one list everywhere, so that the empty state appears once,
   * with the texts for its type.
   */
  protected readonly lists = computed(() => {
    const { type, operations } = this.operations.answer() ?? { type: '', operations: [] };
    const columns = this.screen.upMd() && operations.length ? types.slice(1) : [{ type, text: '' }];
    return columns.map((column) => ({
      title: column.text,
      operations: operations.filter((operation) => isOfType(column.type, operation)),
      empty: emptyTexts[column.type],
    }));
  });

  constructor() {
    askForRewardTerms();
    // Stands in the constructor, after the fields, because loading uses the period, the type and
    // the services set up there.
    this.load();
    // A late answer would open the order over another page.
    inject(DestroyRef).onDestroy(() => this.orderRequest.unsubscribe());
  }

  /**
   * Compares whole days, since the hours of a picked date need not match those of the current
   * period. The same days load again only after a failure, where picking them serves as a retry.
   */
  protected choosePeriod({ fromDate, toDate }: DateRange): void {
    const before = this.period();
    const isSame = isSameDay(fromDate, before.fromDate) && isSameDay(toDate, before.toDate);
    if (isSame && !this.operations.hasFailed()) return;
    // The last day counts in full: a `toDate` of 15 March at midnight becomes 23:59:59.999, as
    // otherwise the points of that day would be missing.
    this.chosenPeriod.set({ fromDate, toDate: endOfDay(toDate) });
    this.load();
  }

  /**
   * Loads even if the type is the same as before, so pressing a filter again renews the list.
   */
  protected chooseType(type: string): void {
    this.type.set(type as OperationType);
    this.load();
  }

  protected load(): void {
    // The balance belongs to the account, which the header shows as well.
    this.store.dispatch(loyaltyPending());
    this.operations.load();
  }

  protected openOrder(orderNumber: string): void {
    // Only the order pressed last may open; an earlier request still running is dropped.
    this.orderRequest.unsubscribe();
    this.orderRequest = this.orderService
      .getOrdersByNumbers([orderNumber])
      .pipe(
        map(([order]) => {
          // An empty answer is no error to the server. Thrown here, before `tellFailure`, it is
          // handled like a failed request and no modal opens without an order.
          if (!order) throw new Error(`No order ${orderNumber}`);
          return order;
        }),
        tellFailure(this.alertService),
      )
      .subscribe({
        next: (order) => this.modalService.toggleModal(ModalId.order, true, { order, isReadOnly: true }),
        // Nothing is left to do here, but without a handler RxJS would report an error that
        // arrives as unhandled.
        error: () => undefined,
      });
  }

  private readOperations() {
    // The page may have been open since yesterday.
    this.usualPeriod.set(lastMonths(1));
    const { fromDate, toDate } = this.period();
    // Read once, so that the request, the filtering and the type handed on with the answer agree
    // even if another type is chosen meanwhile.
    const type = this.type();
    return this.rewardsService
      .getOperations({
        startDate: fromDate.toISOString(),
        endDate: toDate.toISOString(),
        operationType: type,
      })
      .pipe(
        map((operations) => ({
          type,
          operations: operations.filter((operation) => isOfType(type, operation)),
        })),
      );
  }
}
