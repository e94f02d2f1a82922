import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defer, delay, map, Observable, of, switchMap, timeout } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { isMassOrder, selectCartItems, selectCartRemarks } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { meansSameDay, readDay, today, writeDay } from '#app/core/dates/date-reading';
import { AlertService } from '#app/core/messages/alert-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { readingTime } from '#app/ui/reading-time';
import { purchaseOrdersOf } from '../placing/order-request';

/** The order does not wait longer for the days. */
const longestLook = 3000;

/** A checkout may have been left open for days. Its date must still be possible when the order leaves. */
@Service()
export class DayCheck {
  private readonly alertService = inject(AlertService);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly lines = this.store.selectSignal(selectCartItems);
  private readonly remarks = this.store.selectSignal(selectCartRemarks);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  /** By the week, and in an uploaded cart one for each purchase order. */
  private readonly isWeek = computed(
    () => isMassOrder(this.lines()) || Boolean(this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage),
  );

  private readonly count = signal(0);
  /** Counts the dates that were found gone on this visit. After each, the page offers new ones. */
  readonly gone = this.count.asReadonly();
  private told = '';

  /** A visit, or a customer who takes any day. */
  begin(): void {
    this.count.set(0);
  }

  /** The customer has chosen another day, or takes any: the message has done its part. */
  settle(): void {
    this.alertService.withdraw(this.told);
  }

  lose(day: Date): void {
    this.tell(day);
    this.count.update((count) => count + 1);
  }

  isStillPossible(): Observable<boolean> {
    return defer(() => this.findGone()).pipe(
      switchMap((day) => {
        if (!day) return of(true);
        this.lose(day);
        // A press that goes on would order for a date that has only just come into view.
        return of(false).pipe(delay(readingTime));
      }),
    );
  }

  private findGone(): Observable<Date | undefined> {
    const wanted = this.wanted();
    const past = wanted.find((day) => day < today());
    const [day] = wanted;
    if (past || !day || this.isWeek()) return of(past);
    return this.kavApiCartsService
      .getDeliveryDates(localStorage.getItem(StorageKey.EstimatedDeliveryDate) ?? '')
      .pipe(
        timeout(longestLook),
        map((days) => (days.some((one) => meansSameDay(one, day)) ? undefined : day)),
        // Then the server judges it with the order.
        catchError(() => of(undefined)),
      );
  }

  private wanted(): Date[] {
    const remarks = this.remarks();
    const entries = isMassOrder(this.lines()) ? purchaseOrdersOf(this.lines(), remarks) : [remarks];
    return entries.flatMap((entry) => readDay(entry.preferredDeliveryDate) ?? []);
  }

  private tell(day: Date): void {
    const date = this.isWeek() ? this.dateFormats.weekFormat(day) : writeDay(day, 'EEEE d MMMM');
    this.told = this.translateService.instant('checkout.day-gone', { date }) as string;
    this.alertService.error(this.told);
  }
}
