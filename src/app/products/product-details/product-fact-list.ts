/*
 * Writes facts as a list of terms and values, with an optional description below. Each fact takes
 * one of two paths: money goes through the currency pipe, anything else through the number writer
 * with its unit translated after it. The rows are tracked by the fact's key, so a key should occur
 * once in a list.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectQuantities } from '#app/ui/pipes/quantity-format';
import { TileContext } from '../product-tile/tile-context';
import type { ProductFact } from './product-facts';

/** What there is to know about a product, and what its maker says. */
@Component({
  selector: 'kav-product-facts',
  imports: [CurrencyFormatPipe, TranslatePipe],
  template: `
    <dl>
      @for (fact of facts(); track fact.key) {
        <dt>{{ fact.key | translate }}</dt>
        <dd>
          @if (fact.isMoney) {
            {{ +fact.value | currencyFormat: context.settings()?.currencyFormat }}
          } @else {
            {{ written(fact) }} {{ fact.unit ? (fact.unit | translate) : '' }}
          }
        </dd>
      }
    </dl>
    @if (description(); as description) {
      <h3>{{ 'shared.modals.product-details.description' | translate }}</h3>
      <div dir="auto" [innerHTML]="description"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
    }
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: var(--space-1) var(--space-5);
      margin-block-end: var(--space-3);
    }
    dt {
      color: var(--color-text-quiet);
    }
    /* A text in another script still begins below its heading. */
    [dir='auto'] {
      text-align: -webkit-match-parent;
      text-align: match-parent;
    }
  `,
})
export class ProductFactList {
  protected readonly context = inject(TileContext);
  /**
   * Made once in the injection context and then called for each number.
   */
  private readonly write = injectQuantities();

  /**
   * Drawn in the order given; choosing and sorting are up to whoever supplies the list.
   */
  readonly facts = input.required<readonly ProductFact[]>();
  /** HTML, of which only harmless parts are shown. */
  readonly description = input<string>();

  /**
   * Only for facts that aren't money. A number is formatted, whereas a text such as a sku stays as
   * it is, even if it consists of digits: '100001' gets no separators.
   */
  protected written({ value }: ProductFact): string {
    return typeof value === 'number' ? this.write(value) : value;
  }
}
