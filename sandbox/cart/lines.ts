import type { CartValidationError, LineItem } from '#app/api/carts/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import {
  findSellable,
  present,
  priceOf,
  type Sellable,
  type StockedProduct,
  tierPrice,
} from '../catalog/stock.ts';
import type { Country } from '../countries/country.ts';
import { validateLine } from './validation.ts';

/** What the backend keeps of a cart line; the rest follows from the products. */
export interface StoredLine {
  id: string;
  productId: string;
  storeId: string;
  purchaseOrderNumber: string;
  /** In base units, or in packages where carts count those. */
  quantity: number;
  isSelected: boolean;
  packageTypeQel?: string;
  /** The price when the outlet saw it last. */
  seenPrice: number;
}

/** What the contents of a cart are judged and priced by. */
export interface Shop {
  products: StockedProduct[];
  /** Store id → name. */
  suppliers: Record<string, string>;
  countsPackages: boolean;
  limitsProducts: boolean;
  takesOnlyEmpties: boolean;
  minimumPackages: number;
  minimumTotal: number;
  taxRate: number;
  /** What delivery costs below this total, and whether it is a part of what orders come to. */
  freeDelivery: { total: number; charge: number };
  addsDelivery: boolean;
  currency: CurrencyFormat | undefined;
  objections: Objections;
}

/** What the backend has against products and carts for reasons of its own. */
export interface Objections {
  cart: CartValidationError[];
  /** Product id → what is wrong with its line. */
  lines: Record<string, CartValidationError[]>;
}

/** Prices what is no longer in a cart, and judges nothing. */
export const pricingShop = (products: Record<string, StockedProduct>, { currency }: Country): Shop => ({
  products: Object.values(products),
  suppliers: {},
  countsPackages: false,
  limitsProducts: false,
  takesOnlyEmpties: false,
  minimumPackages: 0,
  minimumTotal: 0,
  taxRate: 0,
  freeDelivery: { total: 0, charge: 0 },
  addsDelivery: false,
  currency,
  objections: { cart: [], lines: {} },
});

export interface MeasuredLine extends Sellable {
  stored: StoredLine;
  packages: number;
  /** The quantity in the product's smallest package. */
  smallest: number;
}

export function measureLines(lines: StoredLine[], { products, countsPackages }: Shop): MeasuredLine[] {
  return lines.flatMap((stored) => {
    const sellable = findSellable(products, stored.productId);
    if (!sellable) return [];
    const { packageSize } = sellable.product;
    const packages = countsPackages ? stored.quantity : stored.quantity / packageSize;
    const smallest = (packages * (sellable.unit?.basePackagesRatio ?? packageSize)) / packageSize;
    return [{ ...sellable, stored, packages, smallest }];
  });
}

export function writeLine(line: MeasuredLine, shop: Shop): LineItem {
  const { stored, product, unit, packages, smallest } = line;
  const { seenPrice, ...own } = stored;
  const { emptiesDeposit = 0 } = unit ?? product;
  const placedPrice = tierPrice(seenPrice, product.shelf, smallest);
  // Beside a price that the outlet has not accepted yet, a new list price would look like a saving.
  const isPriceKnown = seenPrice === priceOf(line);
  const listPrice = isPriceKnown ? Math.max((unit ?? product).listPrice, placedPrice) : placedPrice;
  const shown = present(product);
  const validationErrors = validateLine(line, shop);
  return {
    ...shown,
    ...own,
    ...(unit && { sku: unit.sku, packageType: unit.packageType, packageName: unit.packageName }),
    product: shown,
    packageSize: product.packageSize,
    unitsOfMeasure: undefined,
    unitCurrent: unit && { ...unit, quantity: packages },
    supplierName: shop.suppliers[own.storeId],
    listPrice,
    salePrice: placedPrice,
    placedPrice,
    extendedPrice: Math.round(placedPrice * packages),
    discountAmount: listPrice - placedPrice,
    discountTotal: Math.round((listPrice - placedPrice) * packages),
    emptiesDeposit,
    emptiesDepositTotal: Math.round(emptiesDeposit * packages),
    exciseTotal: Math.round((product.excise ?? 0) * packages),
    taxPercentRate: shop.taxRate / 100,
    totalVolume: (product.packageVolume ?? 0) * smallest,
    isGift: false,
    isInStock: product.shelf.stock > 0,
    isUnavailableForCustomers: validationErrors.some(({ errorCode }) => errorCode === 'UnavailableError'),
    validationErrors,
    validationWarnings: [],
  };
}

/** The line that a full number of packages earns on top. */
export function writeGift({ stored, product, smallest }: MeasuredLine, shop: Shop): LineItem[] {
  const { gift } = product.shelf;
  const free = gift ? Math.floor(smallest / gift.every) : 0;
  const given = findSellable(shop.products, gift?.productId ?? '');
  if (!free || !given) return [];
  const { packageSize } = given.product;
  const line = {
    ...stored,
    id: `${stored.id}-gift`,
    productId: given.product.id,
    quantity: shop.countsPackages ? free : free * packageSize,
    seenPrice: 0,
  };
  return [
    {
      ...writeLine({ ...given, stored: line, packages: free, smallest: free }, shop),
      isGift: true,
      discountAmount: 0,
      discountTotal: 0,
      emptiesDepositTotal: 0,
      validationErrors: [],
    },
  ];
}
