import { computed, inject, Signal } from '@angular/core';
import {
  type ProductPageName,
  type ProductPrices,
  ProductService,
  simulatedPrices,
} from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import type { Tile } from './tile';

/** The status of an order in which the server has not judged its prices yet. */
const openStatuses = ['Received', 'Sent to distributor'];
/** Show the cart that an order simulation was made for. */
const cartPages: ProductPageName[] = [PageName.CARTSIDEBAR, PageName.BASKETOVERLAY, PageName.SUMMARY];

/** What the product of a tile costs on its page. */
export function tilePrices(tile: Tile): Signal<ProductPrices> {
  const { context } = tile;
  const productService = inject(ProductService);

  const simulated = computed(() => {
    const record = tile.record();
    const line = context.simulatedLines().get(record.sku);
    const isOfCart = cartPages.includes(tile.pageName()) && !tile.isEmpties();
    return line && isOfCart && record.quantity
      ? simulatedPrices(record, line.listPrice, line.discountAmount)
      : null;
  });
  const usual = computed(() => {
    // The catalogue's view, which has prices of its own, is remembered outside of the store.
    tile.isGridViewActive();
    const { item, promotion } = tile.promotion() ?? {};
    // The promotion may know more of a product than the list does.
    const record = promotion?.isSet ? tile.record() : { ...item?.conditionProduct, ...tile.record() };
    return productService.setProductPrice(record, tile.pageName(), tile.isEmpties());
  });
  const hidesOldPrice = computed(() => {
    const status = tile.orderStatusSentToProductPage();
    return (
      context.appSettings().hideStrikeThroughPriceOfSku &&
      context.features.OverrideOrderTotalswithERP &&
      tile.pageName() === PageName.ORDERMODAL &&
      Boolean(status && !openStatuses.includes(status))
    );
  });

  return computed(() => {
    const prices = simulated() ?? usual();
    return hidesOldPrice() ? { ...prices, listPrice: prices.actualPrice } : prices;
  });
}
