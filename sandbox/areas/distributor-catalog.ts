/*
 * Seeds one availability record for each catalog product that is not a returnable empty, and
 * serves the routes that read and replace these records. An update writes to two places, the list
 * of records and the shelf stock of the catalog's products, so that both tell the same story.
 */
import { distributorOperations } from '#app/api/distributor/operations';
import type { ProductAvailability } from '#app/api/distributor/types';
import { type ApiRoute, on } from '../routes.ts';
import type { CatalogState } from './catalog.ts';

/** The packages in stock of a product that is back. */
const usualStock = 300;

export interface DistributorCatalogState {
  productAvailabilities: ProductAvailability[];
}

/**
 * Positions count after the empties are left out: the first record alone has a group price, and
 * the third starts inactive.
 */
export const seedDistributorCatalog = ({ products }: CatalogState): DistributorCatalogState => ({
  productAvailabilities: Object.values(products)
    .filter(({ isReturnableEmpty }) => !isReturnableEmpty)
    .map((product, index) => ({
      productId: product.id,
      productName: product.name,
      sku: product.sku,
      imageUrl: product.imageUrl,
      isAvailable: product.shelf.stock > 0,
      allowPreorder: false,
      isActive: index !== 2,
      inStockQuantity: product.shelf.stock,
      priceForAllCustomers: product.listPrice,
      userGroupPrices: index
        ? []
        : [{ userGroup: 'SubDistributors', price: Math.round(product.listPrice * 0.9) }],
      product,
    })),
});

export const distributorCatalogRoutes: ApiRoute[] = [
  on(distributorOperations.getProductAvailabilities, ({ state }) => state.productAvailabilities),
  on(distributorOperations.updateProductAvailabilities, ({ state, body }) => {
    // If the body repeats a product, its last record wins.
    const changed = new Map(body.map((record) => [record.productId, record]));
    // Records are replaced whole and keep their position; an unknown product id adds nothing.
    state.productAvailabilities = state.productAvailabilities.map(
      (record) => changed.get(record.productId) ?? record,
    );
    for (const { isAvailable, productId } of body) {
      const shelf = state.products[productId]?.shelf;
      // A stock of 12 stays 12 when the product is available, while 0 becomes 300.
      if (shelf) shelf.stock = isAvailable ? shelf.stock || usualStock : 0;
    }
    return {};
  }),
  on(distributorOperations.updateDistributorSettings, ({ state, body }) => {
    Object.assign(state.storeSettings, body);
    return {};
  }),
];
