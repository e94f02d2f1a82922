/*
 * Draws the products of CatalogChanges, narrowed by the search text and cut to a limit that grows
 * as the reader nears the end. The list keeps no products of its own: a switch on a row goes back
 * through offer, and the row changes because the products are computed again. Details and prices
 * are left to the parent, which hears of them through the outputs.
 */
import { Component, computed, inject, linkedSignal, output, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import type { ProductAvailability } from '#app/api/distributor/types';
import { AnalyticService } from '#app/core/analytics/index';
import { searchFor } from '#app/core/text/string-helpers';
import { CatalogView, ViewSwitch } from '#app/layout/index';
import { SearchBox } from '#app/product-listing/index';
import { ComingRows } from '#app/ui/empty-state/coming-rows';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { Printing } from '#app/ui/long-list/printing';
import { EndWatch } from '#app/ui/paged-list/end-watch';
import { CatalogChanges } from './catalog-changes';
import { DistributorCatalogProduct } from './catalog-product';

/** So many more are drawn each time the end comes near. */
const step = 60;

/** The products of a distributor, all of them or what a search has found. */
@Component({
  selector: 'kav-catalog-list',
  imports: [ComingRows, DistributorCatalogProduct, EmptyState, EndWatch, SearchBox, ViewSwitch],
  template: `
    <kav-search
      [model]="searched()"
      [searchedItemsCount]="searched() ? found().length : undefined"
      [suggest]="namesLike"
      (setSearchValue)="search($event)"
    >
      <kav-view-switch />
    </kav-search>
    <div class="rows" [class.product-list--grid]="isGrid()">
      @for (product of drawn(); track product.productId) {
        <distributor-catalog-product
          [isGridViewActive]="isGrid()"
          [product]="product"
          [showPrices]="!isGrid()"
          (activateChanged)="changes.offer(product, { isActive: !product.isActive })"
          (openModal)="openModal.emit(product)"
          (openPriceModal)="openPriceModal.emit(product)"
          (preorderChanged)="changes.offer(product, { allowPreorder: !product.allowPreorder })"
          (selectStatus)="changes.offer(product, { isAvailable: $event.status })"
        />
      }
    </div>
    @if (drawn().length < found().length) {
      <div kavEndWatch (reached)="drawMore()"></div>
    } @else if (!changes.haveArrived()) {
      <kav-coming-rows />
    } @else if (!found().length) {
      <kav-empty-state
        title="catalog.empty-catalog.title"
        [text]="searched() ? 'catalog.empty-catalog.text' : undefined"
      />
    }
  `,
  styles: `
    .rows {
      container: catalog / inline-size;
    }
  `,
})
export class CatalogList {
  private readonly analyticService = inject(AnalyticService);
  protected readonly changes = inject(CatalogChanges);
  protected readonly isGrid = inject(CatalogView).isGrid;

  readonly openModal = output<ProductAvailability>();
  readonly openPriceModal = output<ProductAvailability>();

  protected readonly searched = signal('');
  protected readonly found = computed(() => this.productsLike(this.searched()));
  /**
   * A new search text puts the limit back to 60, while a switched product or a renewal leaves it
   * alone, so the reader keeps his place. With 150 found, 60, 120 and then all 150 are drawn: the
   * limit is 180 by then, but slice stops at the end.
   */
  private readonly limit = linkedSignal({ source: this.searched, computation: () => step });
  private readonly isPrinting = inject(Printing).isRunning;
  /**
   * Rows beyond the limit would be missing on paper, so it does not count while printing.
   */
  protected readonly drawn = computed(() =>
    this.isPrinting() ? this.found() : this.found().slice(0, this.limit()),
  );

  /**
   * An arrow function, because the template hands it over without calling it and it still needs
   * this list.
   */
  protected readonly namesLike = (text: string): string[] =>
    this.productsLike(text).map(({ productName }) => productName);

  protected search(text: string): void {
    this.searched.set(text);
    // Clearing the search is not reported. The form sent along is empty, so it does not carry the
    // search text.
    if (text) this.analyticService.sendFormSubmitInfo(new FormGroup({}), 'distributorcatalogsearch');
  }

  protected drawMore(): void {
    this.limit.update((limit) => limit + step);
  }

  private productsLike(text: string): readonly ProductAvailability[] {
    const isFound = searchFor(text);
    // Either the name or the SKU may match, so typing a SKU can suggest a product name that does
    // not contain it.
    return this.changes.products().filter(({ productName, sku }) => isFound(productName) || isFound(sku));
  }
}
