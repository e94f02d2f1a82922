import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CleanMarkupPipe } from '#app/ui/pipes/clean-markup';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { Tile } from '../tile';

/** Each named like the fact of the tile that it shows. */
export type Amount = 'deposit' | 'eachPrice' | 'excise' | 'orderedEachPrice' | 'singlePrice';

/** The small amounts of a product; a view names those that it shows. */
@Component({
  selector: 'kav-product-amounts',
  imports: [CleanMarkupPipe, CurrencyFormatPipe, TranslatePipe],
  template: `
    @for (amount of amounts(); track amount.name) {
      <span class="product__measures">
        @if (amount.name === 'deposit' || amount.name === 'excise') {
          <span [innerHTML]="'shared.product.' + amount.name | translate | cleanMarkup"></span>:&nbsp;{{
            amount.value | currencyFormat: tile.currencyFormat()
          }}
        } @else {
          {{ amount.value | currencyFormat: tile.currencyFormat() }}&nbsp;{{
            'shared.product.each' | translate: { packageName: amount.of }
          }}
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
      const value = this.tile.facts[name]();
      const of = name === 'singlePrice' ? this.tile.record().unitType : this.tile.facts.package();
      return value ? [{ name, value, of }] : [];
    }),
  );
}
