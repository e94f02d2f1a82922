/*
 * Works out one state for a waiting order from the order itself, the server's refusal, the user's
 * outlets and the mode, and carries out what the user decides. Choosing a day, agreeing and
 * discarding go to WaitingOrders. Taking back goes through OfflineOrders and is the one step
 * followed by isBusy and hasFailed.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { OfflineOrders, type WaitingOrder, WaitingOrders } from '#app/cart/index';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { writeDay } from '#app/core/dates/date-reading';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { AlertService } from '#app/core/messages/alert-service';
import { isServerCode } from '#app/core/messages/server-code';
import { asScreensCount } from '#app/core/quantity/units';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { writeQuantity } from '#app/ui/pipes/quantity-format';

/** One order placed without the network: what it holds, why it is still here, and what can be done about it. */
@Component({
  selector: 'kav-waiting-order',
  imports: [ButtonComponent, DateFormatPipe, RouterLink, TranslatePipe],
  templateUrl: './waiting-order-card.html',
  styleUrl: './waiting-order-card.css',
})
export class WaitingOrderCard {
  private readonly alertService = inject(AlertService);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly waiting = inject(WaitingOrders);
  private readonly contact = this.store.selectSignal(selectUserContact);
  private readonly countsPackages = this.store.selectSignal(selectCountsPackages);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  readonly order = input.required<WaitingOrder>();
  /** What the server says against it; null while it may still take it. */
  readonly refusal = input<readonly string[] | null>(null);

  protected readonly offlineOrders = inject(OfflineOrders);
  protected readonly outletNames = inject(OutletNames);
  protected readonly isBusy = signal(false);
  protected readonly hasFailed = signal(false);
  /**
   * Server codes are dropped and the other texts joined with a space. A refusal made up of codes
   * alone also gives an empty reason, so emptiness here does not mean that nothing was refused.
   */
  protected readonly reason = computed(
    () =>
      this.refusal()
        ?.filter((text) => !isServerCode(text))
        .join(' ') ?? '',
  );
  /**
   * The first match wins. What the user must decide comes before the question of the outlet, and
   * that before the sending: an order with a newTotal for another outlet is 'dearer', not
   * 'elsewhere'. Even an empty refusal list counts as refused, because only null means none. Of
   * orders ready to go, one with two failures is 'failed' and one without is 'soon'.
   */
  protected readonly state = computed(() => {
    const { days, departure, failures, isMissed, newTotal } = this.order();
    if (this.refusal()) return 'refused';
    if (days) return 'day-gone';
    if (isMissed) return 'missed';
    if (newTotal) return 'dearer';
    if (!this.waiting.isHere(this.order())) return 'elsewhere';
    if (departure) return 'asked';
    if (!this.isOnline()) return 'offline';
    return failures ? 'failed' : 'soon';
  });
  /**
   * A new state that needs the user has to be added here as well, or the order could not be
   * discarded in it.
   */
  protected readonly isWithUser = computed(() =>
    ['refused', 'day-gone', 'missed', 'dearer'].includes(this.state()),
  );
  /** Where its user can choose its outlet no more, it would wait for ever. */
  protected readonly canForget = computed(() => {
    // With out-1 and out-2 to choose from, an order for out-3 can be discarded, but one for out-2
    // waits until the user goes there.
    const isOffered = this.contact()?.outlets?.some(({ id }) => id === this.order().outletId);
    return this.isWithUser() || (this.state() === 'elsewhere' && !isOffered);
  });
  /** Both amounts, for the question whether a dearer order shall go all the same. */
  protected readonly totals = computed(() => {
    // The names shift on the way out: the order's newTotal becomes total, and its total becomes
    // seenTotal, the amount the user knew.
    const { newTotal, total } = this.order();
    const write = (amount?: number) => this.currencyFormat.transform(amount, this.settings()?.currencyFormat);
    return { total: write(newTotal), seenTotal: write(total) };
  });
  /**
   * The settings are read inside the computed, so the quantities are written anew when the
   * settings change.
   */
  protected readonly lines = computed(() =>
    this.order().lines.map(({ id, name, packageSize, quantity }) => {
      const packages = asScreensCount(quantity, packageSize, this.countsPackages());
      return { id, name, quantity: writeQuantity(packages, this.settings()?.currencyFormat) };
    }),
  );

  protected chooseDay(day: string): void {
    const { id, orderRequests } = this.order();
    // Only the day is taken from the choice, and midnight UTC is added as fixed text: 2024-05-03
    // becomes '2024-05-03T00:00:00.000Z'.
    const preferredDeliveryDate = `${writeDay(day, 'yyyy-MM-dd')}T00:00:00.000Z`;
    // days is cleared in the same change, since state() says 'day-gone' for as long as it is set.
    // The spread keeps the rest of the request.
    this.waiting.change(id, {
      days: undefined,
      orderRequests: { ...orderRequests, preferredDeliveryDate },
    });
  }

  protected send(): void {
    this.waiting.agree(this.order());
  }

  protected takeBack(): void {
    this.isBusy.set(true);
    // An earlier failure is cleared before the new attempt, and finalize() ends the busy state
    // after success and error alike.
    this.hasFailed.set(false);
    this.offlineOrders
      .takeBack(this.order(), this.refusal() !== null)
      .pipe(finalize(() => this.isBusy.set(false)))
      .subscribe({
        // The message that the order was kept no longer holds once it has been taken back.
        next: () => this.alertService.withdraw('offline.kept'),
        error: () => this.hasFailed.set(true),
      });
  }

  protected forget(): void {
    this.waiting.forget(this.order().id);
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.waitingOrders, false);
  }
}
