/*
 * Draws the quantities of a line side by side. The group input names a function of columnGroups,
 * which turns the state of the tile into a list of columns, and the template gives each its title,
 * quantity and amount where it has them. A quantity of 'slot' brings in the template of the host,
 * while a number goes into a read-only input. For a van salesman the columns are left out and a
 * template of his own takes their place.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { QuantityInput } from '../../quantity-input/quantity-input';
import { Tile } from '../tile';
import { columnGroups } from './columns';

/** The quantities of a line. Outside of orders that is only what the host put between the tile's tags. */
@Component({
  selector: 'kav-quantity-columns',
  imports: [CurrencyFormatPipe, NgTemplateOutlet, QuantityInput, TranslatePipe],
  template: `
    @if (tile.isVanSalesMan()) {
      <ng-container [ngTemplateOutlet]="tile.vanSalesQuantitySlot() ?? null" />
    } @else {
      @for (column of columns(); track $index) {
        <div
          class="product__column"
          [attr.aria-label]="column.title && (column.title | translate)"
          [attr.role]="column.title && 'group'"
          [class.product__column--delivered]="column.isDelivered"
        >
          @if (column.title; as title) {
            <span class="product__measures">{{ title | translate }}</span>
          }
          @if (column.quantity === 'slot') {
            <ng-container [ngTemplateOutlet]="slot()" />
          } @else {
            <kav-quantity-input
              [isEmpties]="tile.isEmpties()"
              [product]="tile.record()"
              [quantity]="column.quantity"
              [readonly]="true"
            />
          }
          @if (column.amount === 'free') {
            <span>{{ 'shared.product.free-price' | translate }}</span>
          } @else if (column.amount !== undefined) {
            <span>{{ column.amount | currencyFormat: tile.currencyFormat() }}</span>
          }
        </div>
      }
    }
  `,
  host: { class: 'product__quantity' },
})
export class QuantityColumns {
  protected readonly tile = inject(Tile);
  readonly group = input<keyof typeof columnGroups>('usual');

  /**
   * The chosen function reads the signals of the tile while this runs, so the columns follow a
   * changed record without further wiring.
   */
  protected readonly columns = computed(() => columnGroups[this.group()](this.tile));
  /** Rewards are taken one at a time. */
  protected readonly slot = computed(() =>
    this.tile.isRewardProduct() ? null : (this.tile.quantitySlot() ?? null),
  );
}
