import { Component, input, output } from '@angular/core';
import { Carousel } from '#app/ui/carousel/carousel';
import { ListedItem } from '../product-list/line-quantity';
import { ProductList } from '../product-list/product-list';

/** What somebody does with a product of a strip. Places count from 0. */
export interface StripChange {
  product: ListedItem;
  place: number;
  isUpdate: boolean;
}

/** Products beside one another under a heading, ready to be ordered. What it holds stands below the heading. */
@Component({
  selector: 'kav-product-strip',
  imports: [Carousel, ProductList],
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
          pageName="Brand"
          [isGridViewActive]="true"
          [products]="[product]"
          (addToCart)="ordered.emit({ product: $event, place: $index, isUpdate: false })"
          (removeFromCart)="removed.emit($event)"
          (sendChangeQuantity)="ordered.emit({ product: $event, place: $index, isUpdate: true })"
        />
      }
    </kav-carousel>
  `,
  styleUrl: './product-strip.css',
})
export class ProductStrip {
  readonly heading = input.required<string>();
  /** In packages. */
  readonly products = input.required<readonly ListedItem[]>();

  readonly ordered = output<StripChange>();
  readonly removed = output<ListedItem>();
  readonly moved = output<'arrow' | 'drag'>();
}
