/*
 * Turns one statistics input into a row of captioned figures: order count, delivered quantity and,
 * where it may be seen, the total. The captions come from the settings and inputs alone, so they
 * stand there before any numbers arrive. The template then decides for each value: a skeleton
 * while the input is undefined, a dash when it is null, the figure otherwise. The total is
 * computed on its own and joins the list only when it yields a text.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderStatistics } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { Permissions } from '#app/core/session/permissions';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { writeQuantity } from '#app/ui/pipes/quantity-format';

/** What has been delivered in a period, above the list of its orders. */
@Component({
  selector: 'kav-order-delivered',
  imports: [TranslatePipe],
  template: `
    <dl class="order-delivered">
      @for (figure of figures(); track figure.title) {
        <div>
          <dt>{{ 'shared.order-delivered.' + figure.title | translate }}</dt>
          <dd>
            @if (statistics() === undefined) {
              <span class="skeleton skeleton--text"></span>
            } @else if (statistics()) {
              {{ figure.value }}
            } @else {
              –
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
    /* Figures that come late move no line. */
    div {
      min-inline-size: 8.5rem;
    }
    dt {
      font-size: var(--text-s);
      line-height: var(--line-s);
      color: var(--color-text-quiet);
    }
    dd {
      display: flow-root;
      min-block-size: 1lh;
      font-size: var(--text-l);
      line-height: var(--line-l);
      font-weight: var(--weight-heavy);
    }
  `,
})
export class OrderDelivered {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly textOf = injectTexts();
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly maySeePrices = inject(Permissions).maySeePrices;

  /** Not there while they are being counted, null when nobody could. */
  readonly statistics = input<OrderStatistics | null>();
  /**
   * Changes the caption of the quantity and the text around its number, not the number itself.
   */
  readonly isForDistributor = input(false);

  protected readonly figures = computed(() => {
    // The empty object stands in for undefined and null alike, so the zeros below are computed but
    // not displayed: the template shows a skeleton or a dash instead.
    const { ordersCount, itemsQuantity } = this.statistics() ?? {};
    const unit = this.isForDistributor() ? 'units' : 'delivered-quantity';
    const count = writeQuantity(itemsQuantity ?? 0, this.settings()?.currencyFormat);
    const total = this.total();
    return [
      { title: 'delivered-title', value: ordersCount ?? 0 },
      {
        title: this.isForDistributor() ? 'quantity-title-qty' : 'quantity-title',
        value: this.textOf(`shared.order-delivered.${unit}`, { count }),
      },
      ...(total ? [{ title: 'total-title', value: total }] : []),
    ];
  });
  /**
   * Null takes the whole entry out of the figures, caption included, whereas missing statistics
   * still give a formatted zero and keep the entry in place.
   */
  private readonly total = computed(() => {
    const { hideTotalAmountFromOrdersList, currencyFormat, loyaltyCurrencyFormat } = this.settings() ?? {};
    // Either condition is enough to hide the total: the person lacks the permission, or the store
    // setting hides amounts.
    if (!this.maySeePrices() || hideTotalAmountFromOrdersList) return null;
    const { netTotal, bonusPointsTotal } = this.statistics() ?? {};
    const money = this.currencyFormat.transform(netTotal ?? 0, currencyFormat);
    // Zero or missing points give an empty text, so the line below returns the money alone; with
    // points, both stand side by side, divided by a slash, each in its own currency format.
    const points = bonusPointsTotal
      ? this.currencyFormat.transform(bonusPointsTotal, loyaltyCurrencyFormat)
      : '';
    return points ? `${money} / ${points}` : money;
  });
}
