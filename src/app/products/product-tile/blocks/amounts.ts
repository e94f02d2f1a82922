/*
 * Prints the amounts named in `show`, in the order given there. Each name is also the key of a
 * signal in the tile's facts, so a new `Amount` needs a fact of the same name. The template tracks
 * by name, which is why a name should stand in the list once.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { Tile } from '../tile';

/** Each named like the fact of the tile that it shows. */
export type Amount = 'deposit' | 'eachPrice' | 'excise' | 'orderedEachPrice' | 'singlePrice';

/** The small amounts of a product; a view names those that it shows. */
@Component({
  selector: 'kav-product-amounts',
  imports: [CurrencyFormatPipe, TranslatePipe],
  template: `
    @for (amount of amounts(); track amount.name) {
      <span class="product__measures">
        @let price = amount.value | currencyFormat: tile.currencyFormat();
        @if (amount.name === 'deposit' || amount.name === 'excise') {
          {{
            'ui.labelled' | translate: { label: 'shared.product.' + amount.name | translate, value: price }
          }}
        } @else {
          {{ 'shared.product.each' | translate: { price, packageName: amount.of } }}
        }
      </span>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductAmounts {
  protected readonly tile = inject(Tile);
  readonly show = input.required<readonly Amount[]>();

  protected readonly amounts = computed(() =>
    this.show().flatMap((name) => {
      // An amount that is missing or 0 gives an empty list, which `flatMap` drops: with a deposit
      // of 0 and a single price of 2, only the price gets a line.
      const value = this.tile.facts[name]();
      const of = name === 'singlePrice' ? this.tile.record().unitType : this.tile.facts.package();
      return value ? [{ name, value, of }] : [];
    }),
  );
}
