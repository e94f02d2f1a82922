/*
 * Prepares one product for its details view by joining what the cart holds of it with the unit
 * that is chosen. Nearly all that is derived here reads that joined product, not the raw input, so
 * a change in the cart or of the unit reaches quantity, facts and promo label together. Changes
 * leave as products through the outputs, and the class itself sends nothing to the store.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import { ofStore, selectAllChosenLines, selectStoreOf } from '#app/cart/index';
import { type ChangeQuantityEvent, ProductService } from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import { mergeCartLinesIntoProducts, withQuantityOfLine } from '#app/core/quantity/merge-cart-lines';
import { ButtonComponent } from '#app/ui/button/button';
import { ImageCarousel } from '../product-image/image-carousel';
import { changedItem } from '../product-list/line-quantity';
import { ProductTile } from '../product-tile/product-tile';
import { TileContext } from '../product-tile/tile-context';
import { ProductUnits } from '../product-tile/units/product-units';
import { QuantityInput } from '../quantity-input/quantity-input';
import { ProductFactList } from './product-fact-list';
import { productFacts } from './product-facts';
import { ProductSheet } from './product-sheet';

/** Everything about one product. The page that opens it gives the frame and takes the quantities to the cart. */
@Component({
  selector: 'kav-product-details-modal',
  imports: [ButtonComponent, ImageCarousel, ProductFactList, ProductTile, QuantityInput, TranslatePipe],
  templateUrl: './product-details.html',
  styleUrl: './product-details.css',
})
export class ProductDetails {
  private readonly productService = inject(ProductService);
  private readonly productSheet = inject(ProductSheet);
  private readonly units = inject(ProductUnits);
  private readonly store = inject(Store);
  private readonly chosen = this.store.selectSignal(selectAllChosenLines);
  protected readonly context = inject(TileContext);

  readonly product = input.required<Product>();
  /** Only the pictures. */
  readonly isReturn = input(false);

  readonly addToCart = output<Product>();
  readonly sendChangeQuantity = output<Product>();
  readonly removeFromCart = output<Product>();

  protected readonly pageName = PageName.PRODUCTDETAILMODAL;
  protected readonly isDownloading = signal(false);
  /**
   * The order counts: the cart's quantities are merged in first, and the current unit is settled
   * on the result. The other way round, the unit would be taken from a product that doesn't know
   * the cart yet.
   */
  protected readonly shown = computed(() => this.units.shown(this.withCart(this.product())));
  /**
   * Undefined for a product without a current unit.
   */
  protected readonly unitId = computed(() => this.shown().unitCurrent?.id);
  /**
   * The unit's quantity goes before the product's, and nought counts as a quantity: a unit with 0
   * on a product with 5 gives 0. Only a missing value passes on to the next.
   */
  protected readonly quantity = computed(
    () => this.shown().unitCurrent?.quantity ?? this.shown().quantity ?? 0,
  );
  /**
   * Either the product's own flag or the service's judgement is enough.
   */
  protected readonly isPromo = computed(
    () => Boolean(this.shown().isPromo) || this.productService.showPromoLabel(this.shown()),
  );
  protected readonly facts = computed(() => productFacts(this.shown(), this.context.factRules()));

  /**
   * Builds on the product with its cart quantities, so a partial event needs to carry only what
   * changed.
   */
  protected changed(event: Partial<ChangeQuantityEvent>): Product {
    return changedItem(this.shown(), event);
  }

  /**
   * The flag falls in finalize, which runs after success and failure alike, so a failed download
   * doesn't leave it set. The empty error handler keeps the failure from being reported as
   * unhandled.
   */
  protected download(product: Product): void {
    this.isDownloading.set(true);
    this.productSheet
      .save(product)
      .pipe(finalize(() => this.isDownloading.set(false)))
      .subscribe({ error: () => undefined });
  }

  /** The page behind may not hold a list that follows the cart. */
  private withCart(product: Product): Product {
    // Which store applies depends on the product, so that signal is made here and read at once;
    // the read makes the computed product follow it.
    const lines = ofStore(this.chosen(), this.store.selectSignal(selectStoreOf(product))());
    // The merge works on lists, hence the list of one. If it yields nothing, the product stays as
    // it came.
    return mergeCartLinesIntoProducts([product], lines, withQuantityOfLine)[0] ?? product;
  }
}
