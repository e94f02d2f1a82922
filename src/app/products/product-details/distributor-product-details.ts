/*
 * Lays out a distributor's product: its pictures, the projected controls, the prices by customer
 * group and then the facts. Both lists are computed from the one record and drawn by the same list
 * component, while the shared tile context decides what may be told. A record without a catalogue
 * product still gets its facts, but no pictures or description.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductAvailability } from '#app/api/distributor/types';
import { ImageCarousel } from '../product-image/image-carousel';
import { TileContext } from '../product-tile/tile-context';
import { ProductFactList } from './product-fact-list';
import { distributorFacts, groupPrices } from './product-facts';

/**
 * Everything about a product of a distributor's own catalogue. The controls with which the distributor offers it
 * stand between the tags.
 */
@Component({
  selector: 'kav-distributor-product-details',
  imports: [ImageCarousel, ProductFactList, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">
        {{ 'shared.modals.product-details.title-extension' | translate: { name: product().productName } }}
      </h2>
    </header>
    <div class="modal__content">
      <div class="product-details">
        @if (product().product; as pictured) {
          <kav-image-carousel [product]="pictured" />
        }
        <div class="product-details__text">
          <ng-content />
          @if (prices().length) {
            <kav-product-facts [facts]="prices()" />
          }
          <kav-product-facts [description]="product().product?.description" [facts]="facts()" />
        </div>
      </div>
    </div>
  `,
  styleUrl: './product-details.css',
})
export class DistributorProductDetails {
  private readonly context = inject(TileContext);

  readonly product = input.required<ProductAvailability>();

  /**
   * Without the feature the list is empty, and the template then leaves out the whole price block,
   * not just its rows.
   */
  protected readonly prices = computed(() =>
    this.context.features.AllowPriceManagementOnDistributorPortal ? groupPrices(this.product()) : [],
  );
  /**
   * Computed apart from the prices, so the feature switch doesn't touch these facts.
   */
  protected readonly facts = computed(() => distributorFacts(this.product(), this.context.factRules()));
}
