import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { defer, Observable, of } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, CartLineUpdate } from '#app/api/carts/types';
import { selectCatalogProducts } from '#app/catalog/index';
import { SharedDataService } from '#app/checkout/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { StoreService } from '#app/core/store/store-service';
import { CartCopy } from '../cart-copy';
import { readStoreId } from '../store-id';
import { selectCart } from '../store/selectors';
import type { CartItemChange } from '../store/state';
import { changeLines, compareLines, isMassOrder, type LineComparison, sendableLines } from './cart-lines';

/** Changes lines of the server's cart, which it takes only as a new list of all lines. */
@Service()
export class CartLinesService {
  private readonly cartCopy = inject(CartCopy);
  private readonly configurationService = inject(ConfigurationService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly sharedData = inject(SharedDataService);
  private readonly storeService = inject(StoreService);

  private readonly changedNumber = toSignal(this.sharedData.dataPoNumber$, { requireSync: true });
  private readonly removedNumber = toSignal(this.sharedData.dataPoNumberFordelete$, { requireSync: true });
  private readonly lastChange = toSignal(this.sharedData.dataCalFrom$, { requireSync: true });

  get isSameLine(): LineComparison {
    return compareLines(this.featuresService.SplitOrdersBySuppliersWhenCheckout);
  }

  /** Each store has a cart of its own, unless one cart holds the goods of all. */
  isFor({ storeId }: CartItemChange, cart: Cart): boolean {
    return this.featuresService.SplitOrdersBySuppliersWhenCheckout || storeId === cart.storeId;
  }

  /** Fills in what a screen leaves open: the store, and in an uploaded cart the purchase order. */
  complete(change: CartItemChange): CartItemChange {
    const { storeId = readStoreId() } = change;
    if (!isMassOrder(this.storeService.getSelector(selectCart).items)) return { ...change, storeId };
    const isRemoval = change.quantity === 0 && this.lastChange() === 'delete';
    const number = isRemoval ? this.removedNumber() : this.changedNumber();
    return { ...change, storeId, purchaseOrderNumber: change.purchaseOrderNumber ?? number };
  }

  /** The cart to which changes are made: a list without its lines would delete them. */
  currentCart(): Observable<Cart> {
    const cart = this.storeService.getSelector(selectCart);
    return cart.id && !this.cartCopy.isOutdated ? of(cart) : this.readCart();
  }

  readCart(): Observable<Cart> {
    return defer(() => {
      this.cartCopy.beginReading();
      return this.kavApiCartsService.getCart();
    });
  }

  change({ items }: Cart, changes: readonly CartItemChange[], isConsignment?: boolean): Observable<Cart> {
    const body = changeLines(this.withPackageTypes(sendableLines(items)), changes, this.isSameLine);
    this.cartCopy.beginChange();
    return this.kavApiCartsService.replaceLineItems({ isConsignment, body });
  }

  /** In this country the unit that a tile shows also holds for the line. */
  private withPackageTypes(lines: CartLineUpdate[]): CartLineUpdate[] {
    if (this.configurationService.getCurrentConfiguration() !== 'QEL') return lines;
    const products = this.storeService.getSelector(selectCatalogProducts);
    return lines.map((line) => {
      const packageType = products.find(({ id }) => id === line.productId)?.unitCurrent?.packageType;
      return { ...line, packageTypeQel: packageType ?? line.packageTypeQel };
    });
  }
}
