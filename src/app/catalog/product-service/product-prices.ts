import type { ProductRecord } from '#app/api/catalog/types';
import { PageName } from '#app/core/config/page-name';
import { rulesIn } from '#app/core/country/country-rules';
import { isCatalogue, packagesInOne, type Place } from './chosen-load';

/** Pages that show products. These few belong to product lists only. */
export type ProductPageName =
  | PageName
  | 'Promotions'
  | 'DistributorNewOrderModal'
  | 'DistributorConfirmedOrderModal'
  | 'ConfirmCustomerOrderModal';

/** In minor units. */
export interface ProductPrices {
  listPrice: number;
  /** What is to pay. */
  actualPrice: number;
  baseUnitPrice?: number;
}

export interface PriceContext extends Place {
  pageName: ProductPageName;
  isEmpties: boolean;
  /** The catalogue shows what one package costs, however many are ordered. */
  showsOnePackage: boolean;
}

const cartPages: ProductPageName[] = [
  PageName.CARTSIDEBAR,
  PageName.ORDERMODAL,
  PageName.ONLINEPAYMENT,
  'ConfirmCustomerOrderModal',
];
const emptiesPages: ProductPageName[] = [
  PageName.CARTSIDEBAR,
  PageName.SUMMARY,
  PageName.ORDERMODAL,
  PageName.BASKETOVERLAY,
];
const catalogLists: ProductPageName[] = [PageName.INSIGHT, 'Promotions'];

/** What a tile or a line shows as its price. Parts of packages may cost fractions, which would pass for major units. */
export function productPrices(record: ProductRecord, context: PriceContext): ProductPrices {
  const { listPrice, actualPrice, ...ofBaseUnit } = exactPrices(record, context);
  return { listPrice: Math.round(listPrice), actualPrice: Math.round(actualPrice), ...ofBaseUnit };
}

/** The first rule that fits the page gives the answer. */
function exactPrices(record: ProductRecord, context: PriceContext): ProductPrices {
  const usual = pagePrices(record, context);
  const isExtendedPriceFinal = rulesIn(context.configuration).pricesWholeLines && record.extendedPrice;
  return isExtendedPriceFinal ? { ...usual, actualPrice: record.extendedPrice ?? 0 } : usual;
}

/** What a line costs on its invoice. */
export const invoicedPrice = ({
  invoiceDiscountTotal = 0,
  invoiceExtendedPrice = 0,
}: Pick<ProductRecord, 'invoiceDiscountTotal' | 'invoiceExtendedPrice'>): number =>
  invoiceExtendedPrice - invoiceDiscountTotal;

const baseUnitPrice = (record: ProductRecord, price: number): number | undefined =>
  perBaseUnit(price, (record.product ?? record).basePackagesRatio);

/** After an order simulation, which answers in major units. */
export function simulatedPrices(
  { listPrice, quantity }: ProductRecord,
  price: number,
  discount: number,
): ProductPrices {
  return {
    listPrice: Math.round(listPrice * quantity),
    actualPrice: Math.round(Math.round((price - discount) * 100) * quantity),
  };
}

function pagePrices(record: ProductRecord, context: PriceContext): ProductPrices {
  const { isEmpties, pageName } = context;
  if (!isEmpties && cartPages.includes(pageName)) return cartLinePrices(record, pageName);
  if (isEmpties && emptiesPages.includes(pageName)) return emptiesPrices(record);
  // The catalogue's rules would give it the price of one.
  if (pageName === PageName.BASKETOVERLAY && !record.quantity) return { listPrice: 0, actualPrice: 0 };
  return catalogPrices(record, context);
}

function cartLinePrices(record: ProductRecord, pageName: ProductPageName): ProductPrices {
  const { extendedPrice, listPrice, quantity } = record;
  const isLeftOut = pageName === PageName.ORDERMODAL && !quantity && extendedPrice;
  const actualPrice = isLeftOut ? 0 : linePrice(record);
  return {
    listPrice: listPrice * quantity,
    actualPrice,
    baseUnitPrice: baseUnitPrice(record, actualPrice / quantity),
  };
}

/** The server's price of the whole line, or else what its parts give. */
const linePrice = (line: ProductRecord): number =>
  line.extendedPrice || (line.placedPrice || line.listPrice - (line.discountAmount ?? 0)) * line.quantity;

function emptiesPrices(record: ProductRecord): ProductPrices {
  const { deliveredQuantity = 0, emptiesReturn = 0, quantity } = record;
  const price = emptiesReturn * (quantity || deliveredQuantity);
  return { listPrice: price, actualPrice: price, baseUnitPrice: baseUnitPrice(record, emptiesReturn) };
}

function catalogPrices(record: ProductRecord, context: PriceContext): ProductPrices {
  const { configuration, isEmpties, pageName } = context;
  const { listPrice, quantity, salePrice } = record;
  const unit = record.unitsOfMeasure && record.unitCurrent;
  const ofPackage = baseUnitPrice(record, salePrice);
  if (pageName === PageName.SUMMARY && !isEmpties && !unit) {
    return { listPrice: listPrice * quantity, actualPrice: linePrice(record), baseUnitPrice: ofPackage };
  }
  if (unit) {
    // A truck has the price of one package, and holds hundreds.
    const prices = times(unit, unit.quantity || packagesInOne(record, context));
    const hidesBaseUnit = rulesIn(configuration).hidesBaseUnitPrices && isCatalogue(pageName);
    return hidesBaseUnit
      ? prices
      : { ...prices, baseUnitPrice: perBaseUnit(unit.salePrice, unit.basePackagesRatio) };
  }
  return { ...times(record, shownQuantity(record, context)), baseUnitPrice: ofPackage };
}

function shownQuantity({ quantity }: ProductRecord, { pageName, showsOnePackage }: PriceContext): number {
  if (showsOnePackage && (isCatalogue(pageName) || catalogLists.includes(pageName))) return 1;
  return pageName === 'DistributorConfirmedOrderModal' ? quantity : quantity || 1;
}

const times = (price: Pick<ProductRecord, 'listPrice' | 'salePrice'>, quantity: number): ProductPrices => ({
  listPrice: price.listPrice * quantity,
  actualPrice: (price.salePrice || price.listPrice) * quantity,
});

/** None where the line is empty, so that there is nothing to divide by. */
function perBaseUnit(price: number, basePackagesRatio?: number): number | undefined {
  const result = price / (basePackagesRatio || 1);
  return Number.isFinite(result) ? result : undefined;
}
