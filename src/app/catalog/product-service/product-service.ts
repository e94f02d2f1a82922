import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { combineLatest, filter, first, map, Observable, Subject, tap } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import { ApiPricingService, KavApiCatalogService } from '#app/api/catalog/client';
import type { ProductRecord, VolumePricingResult } from '#app/api/catalog/types';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import type { LoyaltySubscriptionChange } from '#app/api/loyalty/types';
import {
  cartInProgress,
  type CartItemChange,
  CartLinesService,
  CartScope,
  CartService,
  cartUpdateItems,
  hasNewPrice,
  quantityIn,
  selectAllWantedLines,
  selectDepotLines,
  selectLinesToOrder,
  selectUndeliverableLines,
} from '#app/cart/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { StandingPage } from '#app/core/router-state/standing-page';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { JoiningEmpties } from './joining-empties';
import { productPrices, type ProductPageName, type ProductPrices } from './product-prices';
import { baseUnitOfMeasure, type Measures, productMeasures } from './product-texts';

/** Turns what a tile holds into a change of the cart, and into the prices and texts that it shows. */
@Service()
export class ProductService {
  private readonly apiLoyaltyService = inject(ApiLoyaltyService);
  private readonly apiPricingService = inject(ApiPricingService);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly configurationService = inject(ConfigurationService);
  private readonly joiningEmpties = inject(JoiningEmpties);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly rules = injectCountryRules();
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly url = inject(StandingPage).url;
  private readonly depotLines = this.store.selectSignal(selectDepotLines);
  private readonly wantedLines = this.store.selectSignal(selectAllWantedLines);
  private readonly undeliverableLines = this.store.selectSignal(selectUndeliverableLines);
  private readonly settings = inject(StoreService).sharedSignal(selectStoreSettings);

  /** To be removed from a list that is not the cart; null once it is gone. */
  readonly removedProduct = new Subject<ProductRecord | null>();
  /** A quantity that a distributor confirms for a customer. */
  readonly changeProductQuantityEvent = new Subject<
    Pick<LineItem, 'id' | 'isGift' | 'productId' | 'quantity'>
  >();
  /** SKUs of the empties that the user removed: they are not added again on their own. */
  unwantedEmpties: readonly string[] = [];

  /** Brings a new quantity into the cart, as the server counts it; 0 removes the product. */
  setQuantity(record: ProductRecord & { purchaseOrderNumber?: string }, quantity: number): void {
    const {
      id,
      isReturnableEmpty,
      packageSize = 0,
      packageTypeQel,
      productId,
      purchaseOrderNumber,
      storeId,
      unitCurrent,
    } = record;
    const lineId = productId || id;
    const moreEmpties = this.joiningEmpties.moreThanDue(record);
    this.store.dispatch(
      cartInProgress({
        productId: lineId,
        storeId,
        quantity,
        isTyped: record.addMethod === 'inserted amount',
        packageSize,
        packageTypeQel: unitCurrent?.packageType ?? packageTypeQel,
        isReturnableEmpty,
        purchaseOrderNumber,
        product: this.depotLines().some((line) => line.productId === lineId) ? undefined : record,
      }),
    );
    // An uploaded cart holds only what was uploaded.
    if (!purchaseOrderNumber) this.joiningEmpties.join(record, quantity, moreEmpties);
  }

  /** With all that the cart holds of it, as the server counts: reports name what leaves the cart before it goes. */
  withQuantityInCart<Removed extends ProductRecord & { purchaseOrderNumber?: string }>(
    record: Removed,
  ): Removed {
    const { id, productId, purchaseOrderNumber, storeId } = record;
    const line = { productId: productId || id, purchaseOrderNumber, storeId, quantity: 0 };
    return {
      ...record,
      quantity: quantityIn(this.wantedLines(), this.cartLines.complete(line), this.scope.isSameLine),
    };
  }

  /** Drops what cannot be delivered, unless the distributor takes orders for it all the same. Answers what it was. */
  removeOutOfStockFromCart(): Observable<readonly LineItem[]> {
    const settings$ = this.store
      .select(selectStoreSettings)
      .pipe(filter((settings) => settings !== undefined));
    return combineLatest([this.lines(), settings$]).pipe(
      first(),
      map(() => this.undeliverableLines()),
      tap((missing) => missing.length && this.takeOut(missing)),
    );
  }

  takeOut(lines: readonly LineItem[]): void {
    const toRemoval = ({ productId, purchaseOrderNumber, storeId }: LineItem): CartItemChange => ({
      productId,
      purchaseOrderNumber,
      storeId,
      quantity: 0,
    });
    this.replaceItemsInCart(lines.map(toRemoval));
  }

  /** Accepts the present price of the lines whose price has changed. */
  updateItemPrices(): void {
    this.lines().subscribe((lines) => {
      const ids = lines.filter(hasNewPrice).map(({ id }) => id);
      if (isAppOnline() && ids.length) this.store.dispatch(cartUpdateItems(ids));
    });
  }

  replaceItemsInCart(changes: readonly CartItemChange[], isConsignment?: boolean): void {
    this.cartService.processProducts(changes, isConsignment);
  }

  addUnwantedEmpty(sku: string): void {
    const removed = this.unwantedEmpties;
    if (sku) this.unwantedEmpties = [...removed, sku];
  }

  forgetUnwantedEmpties(): void {
    this.unwantedEmpties = [];
  }

  setProductPrice(record: ProductRecord, pageName: ProductPageName, isEmpties = false): ProductPrices {
    const view = localStorage.getItem(StorageKey.catalogView);
    return productPrices(record, {
      pageName,
      isEmpties,
      configuration: this.configurationService.getCurrentConfiguration(),
      url: this.url(),
      showsOnePackage: (!view || view === 'grid') && Boolean(this.settings()?.showUnitPriceOnlyInGridView),
    });
  }

  setProductBaseUnitOfMeasure(record: ProductRecord): string {
    return baseUnitOfMeasure(record);
  }

  getProductMeasures(record: ProductRecord): Measures {
    return productMeasures(record, !this.rules.hidesUnitType);
  }

  /** Some countries mark invoiced lines with a discount. */
  showPromoLabel({ hasDiscount, hasInvoice }: ProductRecord): boolean {
    return Boolean(this.rules.marksInvoicedDiscounts && hasInvoice && hasDiscount);
  }

  tellWhenInStock(productId: string, quantity: number): Observable<unknown> {
    return this.kavApiCatalogService.subscribeForBackInStock({ productId, quantity });
  }

  /** The server answers 1 when the change was made. */
  onSubscribe(
    productId: string,
    outletId: string,
    statusId: LoyaltySubscriptionChange['statusId'],
  ): Observable<number> {
    return this.apiLoyaltyService.save({ productId, outletId, statusId });
  }

  /** For the product, or for all of its units of measure. */
  getProductVolumetricPrice(productIds: string[]): Observable<VolumePricingResult> {
    return this.apiPricingService.getVolumetricPricingByProductIds(productIds);
  }

  /** The lines of the next order, once the cart has been read. */
  private lines(): Observable<readonly LineItem[]> {
    return this.store.select(selectLinesToOrder).pipe(first((lines) => lines.length > 0));
  }
}
