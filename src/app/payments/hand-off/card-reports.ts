import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { type Subscription, takeUntil } from 'rxjs';
import { isRefused } from '#app/api/lost-answer';
import { PopService } from '#app/api/payment-provider/client';
import type { AuthorizationStatus } from '#app/api/payment-provider/types';
import { cartFetched } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { signedOut } from '#app/core/session/signed-in';
import { readList } from '#app/core/storage/storage-service';
import { retryWithPauses } from '#app/core/store/operators';
import { onAction } from '#app/core/store/on-action';

interface CardReport {
  /** The order's id, not its number. */
  id: string;
  /** The payment is awaited under this number. */
  orderNumber?: string;
  status: AuthorizationStatus;
  /** Who has paid. */
  userId?: string;
}

const read = (): CardReport[] => readList(StorageKey.cardReports);

/** With the last word on this order, or without any. */
const write = (id: string, ...last: CardReport[]): void =>
  localStorage.setItem(
    StorageKey.cardReports,
    JSON.stringify([...read().filter((report) => report.id !== id), ...last]),
  );

/**
 * Only the browser knows whether a card was charged, and the order counts as paid once the server has heard of it.
 * What it could not be told at once, it is told at the next visit.
 */
@Service()
export class CardReports {
  private readonly popService = inject(PopService);
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  private readonly signedOut$ = signedOut();
  private readonly underWay = new Map<string, Subscription>();

  /** The card is about to be charged again, and a late word on the last time would be taken for this one. */
  forget(id: string): void {
    this.underWay.get(id)?.unsubscribe();
    write(id);
  }

  /** The user need not wait for it. Once he has signed out, it waits for him. */
  send(report: CardReport): void {
    const { id, status } = report;
    this.forget(id);
    // Without a word the order stays unpaid anyway, and one that came days later could undo another payment.
    if (status === 'PreAuthorized') write(id, report);
    if (this.isOwn(report)) this.deliver(report);
  }

  sendKept(): void {
    for (const report of read()) {
      const isUnderWay = this.underWay.get(report.id)?.closed === false;
      if (this.isOwn(report) && !isUnderWay) this.deliver(report);
    }
  }

  private isOwn({ userId }: CardReport): boolean {
    return userId === this.user()?.id;
  }

  private deliver({ id, status }: CardReport): void {
    const delivery = this.popService
      .updatePopCaptureStatus({ id, status })
      .pipe(retryWithPauses(4, 1000), takeUntil(this.signedOut$));
    this.underWay.set(
      id,
      delivery.subscribe({
        next: () => write(id),
        // The order is gone, say.
        error: (error: unknown) => isRefused(error) && write(id),
      }),
    );
  }
}

@Service()
export class CardReportEffects {
  private readonly cardReports = inject(CardReports);

  readonly sendKept$ = onAction([cartFetched], () => this.cardReports.sendKept());
}
