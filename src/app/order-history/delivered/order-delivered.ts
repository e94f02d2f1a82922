import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderStatistics } from '#app/api/orders/types';
import { Permissions } from '#app/core/session/permissions';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';

/** What has been delivered in a period, above the list of its orders. */
@Component({
  selector: 'kav-order-delivered',
  imports: [TranslatePipe],
  template: `
    <dl class="order-delivered">
      <div>
        <dt>{{ 'shared.order-delivered.delivered-title' | translate }}</dt>
        <dd>
          @if (statistics(); as known) {
            {{ known.ordersCount }}
          } @else {
            <span class="skeleton skeleton--text"></span>
          }
        </dd>
      </div>
      <div>
        <dt>
          {{
            (isForDistributor()
              ? 'shared.order-delivered.quantity-title-qty'
              : 'shared.order-delivered.quantity-title'
            ) | translate
          }}
        </dt>
        <dd>
          @if (statistics(); as known) {
            {{
              (isForDistributor()
                ? 'shared.order-delivered.units'
                : 'shared.order-delivered.delivered-quantity'
              ) | translate: { count: known.itemsQuantity }
            }}
          } @else {
            <span class="skeleton skeleton--text"></span>
          }
        </dd>
      </div>
      @if (total(); as total) {
        <div>
          <dt>{{ 'shared.order-delivered.total-title' | translate }}</dt>
          <dd>
            @if (statistics()) {
              {{ total }}
            } @else {
              <span class="skeleton skeleton--text"></span>
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styles: `
    .order-delivered {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-3) var(--space-8);
      margin-block-end: var(--space-4);
      padding: var(--space-3) var(--space-4);
      border-radius: var(--radius-l);
      background: var(--color-sunken);
    }
    /* The same lines before and after the figures have come. */
    div {
      min-inline-size: 8.5rem;
    }
    dt {
      font-size: var(--text-s);
      line-height: var(--line-s);
      color: var(--color-text-quiet);
    }
    dd {
      font-size: var(--text-l);
      line-height: var(--line-l);
      font-weight: var(--weight-heavy);
    }
  `,
})
export class OrderDelivered {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly maySeePrices = inject(Permissions).maySeePrices;

  /** Not there while they are being counted. */
  readonly statistics = input<OrderStatistics | null>();
  readonly isForDistributor = input(false);

  protected readonly total = computed(() => {
    const { hideTotalAmountFromOrdersList, currencyFormat, loyaltyCurrencyFormat } = this.settings() ?? {};
    if (!this.maySeePrices() || hideTotalAmountFromOrdersList) return null;
    const { netTotal, bonusPointsTotal } = this.statistics() ?? {};
    const money = this.currencyFormat.transform(netTotal ?? 0, currencyFormat);
    const points = bonusPointsTotal
      ? this.currencyFormat.transform(bonusPointsTotal, loyaltyCurrencyFormat)
      : '';
    return points ? `${money} / ${points}` : money;
  });
}
