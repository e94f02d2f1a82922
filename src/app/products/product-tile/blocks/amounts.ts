import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { Tile } from '../tile';

type Amount = 'each' | 'orderedEach' | 'single' | 'deposit' | 'excise';

/** The small amounts of a product; a view names those that it shows. */
@Component({
  selector: 'kav-product-amounts',
  imports: [CurrencyFormatPipe, TranslatePipe],
  template: `
    @let format = tile.currencyFormat();
    @let facts = tile.facts;
    @if (show().includes('single') && facts.singlePrice(); as price) {
      <span class="product__measures">
        {{ price | currencyFormat: format }}&nbsp;{{ 'shared.product.each' | translate: facts.package() }}
      </span>
    }
    @if (show().includes('each') && facts.eachPrice(); as price) {
      <span class="product__measures">
        {{ price | currencyFormat: format }}&nbsp;{{ 'shared.product.each' | translate: facts.package() }}
      </span>
    }
    @if (show().includes('orderedEach') && facts.orderedEachPrice(); as price) {
      <span class="product__measures">
        {{ price | currencyFormat: format }}&nbsp;{{ 'shared.product.each' | translate: facts.package() }}
      </span>
    }
    @if (show().includes('deposit') && facts.deposit(); as deposit) {
      <span class="product__deposit">
        <span [innerHTML]="'shared.product.deposit' | translate"></span>:&nbsp;{{
          deposit | currencyFormat: format
        }}
      </span>
    }
    @if (show().includes('excise') && facts.excise(); as excise) {
      <span class="product__deposit">
        {{ 'shared.product.excise' | translate }}:&nbsp;{{ excise | currencyFormat: format }}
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
}
