/*
 * Shows a quantity field that can be changed, one that is read-only, and two prices, the second
 * with a list price above the sale price. No cart stands behind it: what the first field emits
 * goes through show into the crates signal, which feeds the field again.
 */
import { Component, signal } from '@angular/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { Price } from '../price/price';
import { QuantityInput } from './quantity-input';

/** How much of a product goes into the basket, and what it costs. */
@Component({
  selector: 'kav-quantity-input-example',
  imports: [Price, QuantityInput],
  template: `
    <kav-quantity-input
      id="lager"
      [product]="product"
      [quantity]="crates()"
      (addToCart)="show($event.quantity)"
      (removeFromCart)="crates.set(0)"
      (sendChangeQuantity)="show($event.quantity)"
    />
    <kav-quantity-input id="stout" [product]="product" [quantity]="3" [readonly]="true" />
    <kav-price [actualPrice]="42000" [listPrice]="42000" [salePrice]="42000" />
    <kav-price [actualPrice]="42000" [listPrice]="48000" [salePrice]="42000" />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-4);
    }
  `,
})
export class QuantityInputExample {
  /**
   * Serves the product and the division in show, which must agree.
   */
  private readonly packageSize = 20;
  protected readonly product = { id: 'lager', packageSize: this.packageSize } as ProductRecord;
  protected readonly crates = signal(2);

  /** The input counts crates, and tells bottles. */
  protected show(bottles = 0): void {
    // 60 bottles at 20 to the crate set 3 crates. An event without a quantity counts as 0.
    this.crates.set(bottles / this.packageSize);
  }
}
