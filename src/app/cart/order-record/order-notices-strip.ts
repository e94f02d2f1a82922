import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { StandingPage } from '#app/core/router-state/standing-page';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import type { KnownPayment } from '../known-payment';
import { leadsToProvider, type OrderNotice, OrderNotices } from './order-notices';
import { OrderSender } from './order-sender';

/** What has become of orders, on every page until the customer has read it. */
@Component({
  selector: 'kav-order-notices',
  imports: [AlertComponent, RouterLink, TranslatePipe],
  template: `
    @for (notice of shown(); track notice) {
      <kav-alert [message]="{ type: notice.outcome === 'order-arrived' ? 'success' : 'error' }">
        {{ textOf(notice) | translate: valuesOf(notice) }}
        <div class="alert__actions">
          @if (ownPageOf(notice); as own) {
            <a
              class="alert__action"
              [info]="own.known"
              [routerLink]="own.page"
              (click)="notices.remove([notice])"
            >
              {{ 'cart.thank-you-page.view-order' | translate }}
            </a>
          } @else if (!notice.outlet) {
            <a class="alert__action" routerLink="/orders" (click)="leaveFor(notice)">
              {{ 'cart.to-orders' | translate }}
            </a>
          }
          <button class="alert__action" type="button" (click)="notices.remove([notice])">
            {{ 'ui.modal.close' | translate }}
          </button>
        </div>
      </kav-alert>
    }
  `,
})
export class OrderNoticesStrip {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly page = inject(StandingPage);
  private readonly sender = inject(OrderSender);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  protected readonly notices = inject(OrderNotices);
  /** Whoever is being led to the page of his order, or to its payment, need not hear that it is there. */
  protected readonly shown = computed(() => {
    const url = this.page.url();
    const isLed = leadsToProvider(url) || (url.startsWith('/checkout') && this.sender.isPressed());
    return this.notices.own().filter(({ outcome }) => !isLed || outcome !== 'order-arrived');
  });

  protected textOf({ isPaidOnline, outcome }: OrderNotice): string {
    return isPaidOnline ? 'cart.order-maybe-paid' : `cart.${outcome}`;
  }

  /** The page that the customer has missed says how the payment of the order stands, too. */
  protected ownPageOf({ isPaidOnline, numbers: [number, ...others] = [], outcome }: OrderNotice) {
    if (!number || others.length || outcome !== 'order-arrived') return null;
    const known: KnownPayment = { isLater: isPaidOnline };
    return { page: ['/thank-you', number], known };
  }

  /** A list with an order too many asks for more than a look at it. */
  protected leaveFor(notice: OrderNotice): void {
    if (!['order-late', 'order-twice'].includes(notice.outcome)) this.notices.remove([notice]);
  }

  protected valuesOf({ again, numbers, outlet, seenTotal, total }: OrderNotice): Record<string, unknown> {
    const write = (amount?: number) => this.currencyFormat.transform(amount, this.settings()?.currencyFormat);
    return { again, numbers, outlet, seenTotal: write(seenTotal), total: write(total) };
  }
}
