/*
 * Shows products in a carousel, each wrapped in a product list of its own that holds one item, so
 * the loop's index is the place in the strip. Opening a product stores it with that place in
 * `opened`, which feeds the modal; an order made there therefore carries the same place as one
 * made on the tile. The strip changes no cart: it hands orders, removals and scrolling to its
 * parent, which has to act on them.
 */
import { Component, input, output, signal } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import { Carousel } from '#app/ui/carousel/carousel';
import { ProductModal } from '../product-details/product-modal';
import { ListedItem } from '../product-list/line-quantity';
import { ProductList } from '../product-list/product-list';

/** What somebody does with a product of a strip. Places count from 0. */
export interface StripChange {
  product: ListedItem;
  place: number;
}

/** Products beside one another under a heading, ready to be ordered. What it holds stands below the heading. */
@Component({
  selector: 'kav-product-strip',
  imports: [Carousel, ProductList, ProductModal],
  template: `
    <h2>{{ heading() }}</h2>
    <ng-content />
    <kav-carousel
      class="carousel--headed"
      hasButtons
      [hasPoints]="false"
      [label]="heading()"
      (moved)="moved.emit($event)"
    >
      @for (product of products(); track product.id) {
        <kav-product-list
          pageName="Home_Popular_Products"
          [isGridViewActive]="true"
          [products]="[product]"
          (openModal)="opened.set({ product: $any($event), place: $index })"
          (addToCart)="ordered.emit({ product: $event, place: $index })"
          (removeFromCart)="removed.emit($event)"
          (sendChangeQuantity)="ordered.emit({ product: $event, place: $index })"
        />
      }
    </kav-carousel>
    <kav-product-modal
      [product]="opened()?.product ?? null"
      (ordered)="ordered.emit({ product: $event, place: opened()?.place ?? 0 })"
      (productChange)="opened.set(null)"
      (removed)="removed.emit($event)"
    />
  `,
  styleUrl: './product-strip.css',
})
export class ProductStrip {
  readonly heading = input.required<string>();
  /** In packages. */
  readonly products = input.required<readonly ListedItem[]>();

  /**
   * Fires for a first add and for a later change of quantity alike, from the tile or from the open
   * details. The third tile gives place 2.
   */
  readonly ordered = output<StripChange>();
  readonly removed = output<ListedItem>();
  /** Its details are open. */
  protected readonly opened = signal<{ product: Product; place: number } | null>(null);

  readonly moved = output<'arrow' | 'drag'>();
}
