import {
  type Product,
  StockStatus,
  type UnitOfMeasure,
  type VolumePricingResult,
} from '#app/api/catalog/types';
import { unitsOf } from './units.ts';

/** A product with what only the brewer's back office knows of it. */
export interface StockedProduct extends Product {
  packageSize: number;
  storeIds: string[];
  shelf: Shelf;
}

export interface Shelf {
  categoryId: string;
  /** Who brews or bottles it. */
  owner: string;
  /** In packages. */
  stock: number;
  /** Packages of one order line. */
  minimum?: number;
  maximum?: number;
  /** From so many packages on, each costs this much less, in per cent. */
  tier?: { from: number; percent: number };
  /** With every so many packages one package of this product is free. */
  gift?: { every: number; productId: string };
  /** Set where layers and pallets are sold too. */
  unitCode?: string;
  /** What its kind of package is called, and a layer and a pallet of it. */
  packageLabel?: string;
  bundleNames?: string[];
}

/** What a cart line names by its product id: a product, or one of its further units. */
export interface Sellable {
  product: StockedProduct;
  unit?: UnitOfMeasure;
}

export function findSellable(
  products: Iterable<StockedProduct>,
  name: string,
  by: 'id' | 'sku' = 'id',
): Sellable | undefined {
  for (const product of products) {
    if (product[by] === name) return { product };
    const unit = unitsOf(product).find((candidate) => candidate[by] === name);
    if (unit) return { product, unit };
  }
  return undefined;
}

export const priceOf = ({ product, unit }: Sellable): number => (unit ?? product).salePrice;

const levels: [number, StockStatus][] = [
  [0, StockStatus.NoStock],
  [10, StockStatus.LowStock],
  [50, StockStatus.MediumStock],
  [200, StockStatus.HighStock],
];

/** The product as the client sees it. */
export function present({ shelf, ...product }: StockedProduct): Product {
  const stockStatus = levels.find(([most]) => shelf.stock <= most)?.[1] ?? StockStatus.InStock;
  const units = unitsOf({ ...product, shelf }).map((unit) => ({ ...unit, stockStatus }));
  return {
    ...product,
    stockStatus,
    isInStock: shelf.stock > 0,
    ...(units.length && { unitsOfMeasure: units }),
  };
}

/** What remains of a price when so many packages are ordered. */
export const tierPrice = (price: number, { tier }: Shelf, packages: number): number =>
  tier && packages >= tier.from ? Math.round((price * (100 - tier.percent)) / 100) : price;

export function volumePrices(product: StockedProduct): VolumePricingResult {
  const { shelf } = product;
  const units = shelf.unitCode ? unitsOf(product) : [product];
  const [{ basePackagesRatio: ofBase = 1 } = product] = units;
  const tiers = [1, ...(shelf.tier ? [shelf.tier.from] : [])];
  return {
    products: units.map(({ packageType = '', basePackagesRatio = 1 }) => ({
      packageType,
      basePackagesRatio: basePackagesRatio / ofBase,
    })),
    priceLists: tiers.map((packages) => ({
      tierPrice: packages,
      prices: units.map(({ salePrice }) => ({ price: tierPrice(salePrice, shelf, packages) })),
    })),
  };
}
