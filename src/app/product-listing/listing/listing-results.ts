/*
 * Draws the state of ListingSearch, taking the first case that holds. Products come first, so a
 * further page that fails leaves the list standing, with the button to ask for it again. isMissing
 * is tested before hasFailed, which is true as well in that case and would hide its message. The
 * empty state remains for a search that ended with nothing, and offers showAll just when something
 * narrows the list. Orders go to ListingOrders, while openDetails and showAll go out to the
 * parent.
 */
import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { ProductList } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ComingRows } from '#app/ui/empty-state/coming-rows';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { firstRowsFirst } from './first-rows';
import { ListingOrders } from './listing-orders';
import { ListingSearch } from './listing-search';

/** The products that were found, page by page, or what to do when there are none. */
@Component({
  selector: 'kav-listing-results',
  imports: [ButtonComponent, ComingRows, EmptyState, FailedLoad, ProductList, TranslatePipe],
  template: `
    @if (search.products().length) {
      <kav-product-list
        data-kav-tutorial="first-product"
        isLong
        pageName="Brand"
        [products]="drawn()"
        [isGridViewActive]="isGrid()"
        [isUpdateQuantityBaseOnProduct]="true"
        (openModal)="openDetails.emit($any($event))"
        (addToCart)="orders.bring($event)"
        (sendChangeQuantity)="orders.bring($event)"
        (removeFromCart)="orders.remove($event)"
      />
      @if (search.isLoadingMore() || drawn().length < search.products().length) {
        <kav-coming-rows [count]="1" />
      } @else if (search.hasMore()) {
        <kav-button
          class="listing-results__more"
          buttonType="button"
          modifier="rounded bordered"
          pageName="Home page"
          [caption]="'catalog.brand.load-more-button' | translate"
          (kavClick)="search.loadNextPage()"
        />
      }
    } @else if (search.isLoading()) {
      <kav-coming-rows [count]="12" [isGrid]="isGrid()" />
    } @else if (search.isMissing()) {
      <kav-failed-load title="product-listing.missing" (tryAgain)="search.tryAgain()" />
    } @else if (search.hasFailed()) {
      <kav-failed-load
        text="product-listing.failed.text"
        title="product-listing.failed.title"
        (tryAgain)="search.tryAgain()"
      />
    } @else {
      <kav-empty-state
        image="not-found.svg"
        text="catalog.empty-catalog.text"
        title="catalog.empty-catalog.title"
      >
        @if (search.isNarrowed()) {
          <kav-button
            buttonType="button"
            modifier="rounded common"
            [caption]="'product-listing.show-all' | translate"
            (kavClick)="showAll.emit()"
          />
        }
      </kav-empty-state>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .listing-results__more {
      display: grid;
      justify-content: center;
      margin-block-start: var(--space-6);
    }
  `,
})
export class ListingResults {
  protected readonly orders = inject(ListingOrders);
  /**
   * The instance that ListingPage provides, so the list drawn here follows what the filters change
   * there.
   */
  protected readonly search = inject(ListingSearch);
  /**
   * May hold fewer products than search.products. With 10 of 30 drawn, one coming row stands at
   * the end and the button is held back, even when hasMore is true.
   */
  protected readonly drawn = firstRowsFirst();

  readonly isGrid = input(false);
  /**
   * The event of the list passes through $any, so its type is not checked against ProductRecord.
   */
  readonly openDetails = output<ProductRecord>();
  /** Nothing was found, and the user gives up on the search. */
  readonly showAll = output();
}
