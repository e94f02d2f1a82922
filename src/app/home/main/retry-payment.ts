/*
 * Shows an alert with a link to `/retry-payment/<number>` while there is an unpaid order and the
 * alert has not been closed. The user from the store decides whether `HomeOrders` is asked for a
 * number at all. Closing is kept both in a signal and in the session storage, which a later
 * instance reads when it is created.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { firstTruthy } from '#app/core/store/operators';
import { Icon } from '#app/ui/icon/icon';
import { HomeOrders } from './home-orders';

/** Tells those who pay by card that a payment has failed, and leads to the next try. */
@Component({
  selector: 'pop-retry-payment',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    @if (number(); as orderNumber) {
      <section class="retry-payment" role="alert">
        <kav-icon name="error" />
        <div class="retry-payment__text">
          <b>{{ 'shared.header.retry-payment-title' | translate }}</b>
          <p
            [innerHTML]="'shared.header.retry-payment-notification-description' | translate: { orderNumber }"
          ></p>
          <a class="retry-payment__link" [routerLink]="['/retry-payment', orderNumber]">
            {{ 'shared.header.retry-button' | translate }}
          </a>
        </div>
        <button
          class="button button--no-border button--icon-only"
          type="button"
          [attr.aria-label]="'home.close' | translate"
          (click)="close()"
        >
          <kav-icon name="close" />
        </button>
      </section>
    }
  `,
  styleUrl: './retry-payment.css',
})
export class RetryPayment {
  /** For as long as the tab lives; the details of an order ask for it too. */
  private readonly isClosed = signal(sessionStorage.getItem(StorageKey.captureBannerClose) === 'true');
  /**
   * Has to stay a field initializer: `findUnpaid` and `toSignal` both need the injection context.
   */
  private readonly unpaid = toSignal(this.findUnpaid(inject(HomeOrders)));

  /**
   * A falsy number hides the whole section, so `undefined`, before the first answer, looks the
   * same as closed.
   */
  protected readonly number = computed(() => (this.isClosed() ? null : this.unpaid()));

  protected close(): void {
    // Storage is not reactive: this line serves later instances, and the signal below hides the
    // alert that is on the page now.
    sessionStorage.setItem(StorageKey.captureBannerClose, 'true');
    this.isClosed.set(true);
  }

  /**
   * For a user without `isPopPilotUser` the empty array completes without a value, so nothing
   * replaces the `undefined` that `unpaid` starts with.
   */
  private findUnpaid(homeOrders: HomeOrders) {
    return inject(Store)
      .select(selectAuthUser)
      .pipe(
        firstTruthy(),
        switchMap((user) => (user.isPopPilotUser ? homeOrders.unpaidNumber() : [])),
      );
  }
}
