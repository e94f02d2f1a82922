import { Component, computed, inject, input } from '@angular/core';
import { Price } from '../../price/price';
import { Tile } from '../tile';

/** The tile's price, to those who may see prices. */
@Component({
  selector: 'kav-product-price',
  imports: [Price],
  template: `
    @if (tile.context.canReadPrices() && !isTakenOut()) {
      <kav-price
        [actualPrice]="actualPrice() ?? tile.prices().actualPrice"
        [baseUnitOfMeasure]="tile.facts.baseUnit()"
        [baseUnitPrice]="tile.prices().baseUnitPrice"
        [isGift]="!!tile.record().isGift"
        [isOfflineOrder]="tile.isOfflineOrder()"
        [listPrice]="tile.prices().listPrice"
        [localCurrencyFormat]="tile.currencyFormat()"
        [modifier]="modifier()"
        [pageName]="tile.pageName()"
      />
    }
  `,
  host: { class: 'product__price' },
})
export class TilePrice {
  protected readonly tile = inject(Tile);
  readonly modifier = input('');
  /** Where the view knows better what is to pay. */
  readonly actualPrice = input<number>();
  /** A template goes on showing a line that will not be ordered; elsewhere a line of none shows what one costs. */
  protected readonly isTakenOut = computed(() => this.tile.isOrderTemplate() && !this.tile.record().quantity);
}
