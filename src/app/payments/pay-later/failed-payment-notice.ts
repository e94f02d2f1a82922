/*
 * Shows a banner for one unfinished order, with a link to its retry page and a button that
 * dismisses it. The signed-in user decides whether orders are looked up at all. What OrderPayment
 * finds becomes a signal, and a computed lays the dismissal and the right to order over it. The
 * template draws nothing while that computed is null or undefined.
 */
import { Component, computed, inject, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { firstTruthy } from '#app/core/store/operators';
import { Permissions } from '#app/core/session/permissions';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { OrderPayment } from './order-payment';

/** Tells those who try out payments by card that one has failed or is still open, and leads to the next attempt. */
@Component({
  selector: 'pop-retry-payment',
  imports: [Icon, MarkedText, RouterLink, TranslatePipe],
  template: `
    @if (order(); as order) {
      <section class="retry-payment" role="alert">
        <kav-icon name="error" />
        <div class="retry-payment__text">
          <b>{{
            (order.isOpen
              ? 'shared.modals.order-has-unfinished-payments.title'
              : 'shared.header.retry-payment-title'
            ) | translate
          }}</b>
          <p>
            <kav-marked-text
              text="shared.header.retry-payment-notification-description"
              [values]="{ orderNumber: order.number }"
            />
          </p>
          <a
            class="retry-payment__link"
            [routerLink]="['/retry-payment', order.number]"
            (click)="followed.emit()"
          >
            {{ 'shared.header.retry-button' | translate }}
          </a>
        </div>
        <button
          class="button button--no-border button--icon-only"
          type="button"
          [attr.aria-label]="'ui.modal.close' | translate"
          (click)="close()"
        >
          <kav-icon name="close" />
        </button>
      </section>
    }
  `,
  styleUrl: './failed-payment-notice.css',
})
export class FailedPaymentNotice {
  /**
   * Emitted on a click on the link, beside the navigation itself; the close button does not emit
   * it.
   */
  readonly followed = output();

  /** For as long as the tab lives, on every page that shows the notice. */
  private readonly isClosed = signal(sessionStorage.getItem(StorageKey.captureBannerClose) === 'true');
  private readonly mayOrder = inject(Permissions).mayOrder;
  /**
   * Has to run while the fields are initialised, because find calls inject, which needs an
   * injection context. Undefined until an answer is there.
   */
  private readonly found = toSignal(this.find(inject(OrderPayment)));

  protected readonly order = computed(() => (this.isClosed() || !this.mayOrder() ? null : this.found()));

  protected close(): void {
    // Both steps are needed: storage keeps the notice away when the component is built anew, the
    // signal removes the one on screen.
    sessionStorage.setItem(StorageKey.captureBannerClose, 'true');
    this.isClosed.set(true);
  }

  /**
   * For other users the empty array makes switchMap emit nothing, so no orders are requested and
   * the notice stays hidden.
   */
  private find(orderPayment: OrderPayment) {
    return inject(Store)
      .select(selectAuthUser)
      .pipe(
        firstTruthy(),
        switchMap((user) => (user.isPopPilotUser ? orderPayment.findUnfinished() : [])),
      );
  }
}
