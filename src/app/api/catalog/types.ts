import type { CartValidationError } from '#app/api/carts/types';

export const StockStatus = {
  NoStock: 'NoStock',
  LowStock: 'LowStock',
  MediumStock: 'MediumStock',
  HighStock: 'HighStock',
  InStock: 'InStock',
} as const;

export type StockStatus = (typeof StockStatus)[keyof typeof StockStatus];

/** What a product and each of its units of measure say about their packaging. Money is in minor units. */
interface Packaging {
  sku: string;
  /** "Unit", "Case", "Pallet", "FCL" (full container load), "FTL" (full truck load) and others. */
  packageType?: string;
  packageName?: string;
  unitName?: string;
  unitType?: string;
  images?: string[];
  alcoholContent?: number;
  /** Deposit on the returnable container of one package. */
  emptiesDeposit?: number;
  excise?: number;
  packagesPerPallet?: number;
  packagesPerFCL?: number;
  packagesPerFTL?: number;
  /** Base units in one such unit. */
  basePackagesRatio?: number;
  stockStatus?: StockStatus;
  listPrice: number;
  salePrice: number;
  extendedPrice?: number;
  quantity: number;
}

/** One sellable unit of a product. */
export interface UnitOfMeasure extends Packaging {
  /** Cart lines name the unit by it as their `productId`. */
  id: string;
  /** Unit code such as "CS" or "PAL". */
  unitOfMeasure?: string;
  catalogName?: string;
  /** The translated package type; added by the client. */
  packageTypeLocaled?: string;
  /** What it costs outside of the cart, while the prices of its cart line stand here; added by the client. */
  usualPrices?: { salePrice: number; listPrice: number };
}

/** What a product of the catalogue, a cart line and an order line have in common; a product tile shows any of them. */
export interface ProductRecord extends Packaging {
  id: string;
  /** The product of a line; absent on a catalogue product. */
  productId?: string;
  /** The catalogue product of a line. */
  product?: Product;
  name?: string;
  originalSku?: string;
  /** The store (supplier) that sells it. */
  storeId?: string;
  /** Every store that sells it. */
  storeIds?: string[];
  imageUrl?: string;
  brand?: string;
  brandGroup?: string;
  brandGroupImageUrl?: string;
  /** Base units in one package; 0 where the product is not packaged. */
  packageSize?: number;
  firstQuantityStep?: number;
  secondQuantityStep?: number;
  deliveredQuantity?: number;
  unitCurrent?: UnitOfMeasure;
  unitsOfMeasure?: UnitOfMeasure[];
  packageTypeQel?: string;
  placedPrice?: number;
  discountAmount?: number;
  /** Price of a returnable empty. */
  emptiesReturn?: number;
  invoiceExtendedPrice?: number;
  invoiceDiscountTotal?: number;
  packageWeight?: number;
  palletsQuantity?: number;
  /** SKU of the empty that comes back; its mere presence counts. */
  returnableEmptySku?: string;
  isReturnableEmpty?: boolean;
  isGift?: boolean;
  isPromo?: boolean;
  isInStock?: boolean;
  isUnavailableForCustomers?: boolean;
  isSubscribed?: boolean;
  isFavorite?: boolean;
  isForeign?: boolean;
  isFeatured?: boolean;
  isAlcoholic?: boolean;
  isHighProfitMargin?: boolean;
  isSelected?: boolean;
  hasInvoice?: boolean;
  hasDiscount?: boolean;
  hasLimitedQuantity?: boolean;
  hasReachedLimitedQuantity?: boolean;
  kavIsBackOrder?: boolean;
  backOrderAvailabilityDate?: string;
  kavDeliveryComment?: string;
  showPromoTimer?: boolean;
  promoStatements?: unknown[];
  /** Translation keys. */
  promoCatalogDescriptions?: string[];
  validationErrors?: CartValidationError[];
  /** As the server counts it, beside a `quantity` in packages; added by the client. */
  storedQuantity?: number;
  /** Names the row of an order that is changed; added by the client. */
  rowKey?: string;
  /** What the server has priced, beside another `quantity`; added by the client. */
  pricedQuantity?: number;
  /** How the quantity was changed last; added by the client for the analytics. */
  addMethod?: string;
  /** Whether that was no new product in the cart; likewise. */
  isCartUpdate?: boolean;
}

export interface Product extends ProductRecord {
  name: string;
  /** Product type, for example "Beer". */
  type?: string;
  productName?: string;
  baseProduct?: { unitOfMeasure?: string; packageType?: string };
  /** HTML. */
  description?: string;
  productDescription?: string;
  originCountryName?: string;
  salesUnitType?: string;
  unitsPerPack?: number;
  unitsPerLayer?: number;
  layersPerPallet?: number;
  hlPerLayer?: number;
  hlPerPallet?: number;
  /** Litres in one package. */
  packageVolume?: number;
  unitVolume?: number;
  /** Set where a search asked for the product under a purchase-order number. */
  purchaseOrderNumber?: string;
}

export interface SearchTerm {
  name: string;
  value: string | boolean;
}

export interface ProductSearchCriteria {
  /** From 1. */
  pageNumber: number;
  pageSize: number;
  keyword?: string;
  terms?: SearchTerm[];
  brandGroup?: string | null;
  categoryId?: string | null;
  /** Sent by the advanced filter panel only. */
  categoryName?: string;
  isSoldByBrevanto?: boolean;
  showOnlyInStock?: boolean | null;
  withAggregations?: boolean;
  withCategories?: boolean;
  withBrandGroups?: boolean;
  withPackageTypes?: boolean;
  withPriceRanges?: boolean;
  priceSortingType?: 'asc' | 'desc' | null;
  priceRange?: PriceBounds | null;
}

export interface PriceBounds {
  lower?: number;
  upper?: number;
  includeLower?: boolean;
  includeUpper?: boolean;
}

/** One choice that a search result offers, and how many products it leaves. */
export interface FilterItem {
  label: string;
  /** "True" and "False" for flags. */
  value: string;
  /** Name of the search term that the choice becomes. */
  groupLabel: string;
  count: number;
}

export interface Aggregation {
  field: string;
  items: FilterItem[];
}

export interface PriceRange {
  label: string;
  /** In major units; either end may be open. */
  lower?: number;
  upper?: number;
  groupType: 'pricerange';
}

export interface BrandGroup {
  name: string;
  imageUrl: string;
  /** The product types that the group holds. */
  type: string[];
}

export interface Category {
  id: string;
  code: string;
  name: string;
  title: string;
  imageUrl?: string;
  /** Absent at the top level. */
  parentId?: string;
  childCategories: Category[];
  aggregationItems?: FilterItem[];
}

export interface ProductSearchResult {
  products: Product[];
  totalCount: number;
  aggregations: Aggregation[];
  brandGroups: BrandGroup[];
  packageTypes: FilterItem[];
  priceRanges: PriceRange[];
  brandOwners: FilterItem[];
  categories: Category[];
}

/** The catalogue of one depot. The client adds the depot's `id`. */
export interface Catalog extends Partial<ProductSearchResult> {
  id?: string;
}

export interface ProductTypeCount {
  label: string;
  count: number;
  isSelected?: boolean;
}

export interface ProductSuggestions {
  suggestions: string[];
}

export interface LightSearchResult {
  items: Product[];
  totalCount: number;
}

export interface BackInStockSubscription {
  productId: string;
  quantity: number;
}

export interface SkuSearchCriteria {
  skus: string[];
  skusWithPurchaseOrderNumber: { sku: string; purchaseOrderNumber: string }[];
  fulfillmentCenterId?: string;
}

export interface FavoriteRequest {
  StoreId?: string;
  ProductSku?: string;
  ProductId?: string;
  OutletId?: string;
  IsFavorite?: boolean;
}

/** What one unit of a product costs at each quantity tier. */
export interface VolumePricingResult {
  /** The base unit first, the largest unit last. */
  products: { packageType: string; basePackagesRatio: number }[];
  /** Each with one price for each of the products, in their order. */
  priceLists: { tierPrice: number; prices: { price: number }[] }[];
}
