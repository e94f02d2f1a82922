import type {
  Aggregation,
  BrandGroup,
  Catalog,
  Category,
  FilterItem,
  PriceRange,
  Product,
} from '#app/api/catalog/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

/** What the listing shows of one depot. */
export interface CatalogEntry {
  id?: string;
  /** The pages loaded so far, in order. */
  products: Product[];
  totalCount: number;
  aggregations: Aggregation[];
  /** Those of the whole catalogue. */
  brandGroups: BrandGroup[];
  /** Those of the last search. */
  productBrandGroups: BrandGroup[];
  categories: Category[];
  packageTypes: FilterItem[];
  priceRanges: PriceRange[];
  brandOwners: FilterItem[];
}

export interface MultiFilter {
  categoryId: string | null;
  /** Labels of product types. */
  selectedTypes: string[];
  isSoldByBrevanto: boolean;
}

export interface CatalogData {
  catalogs: CatalogEntry[];
  /** Serve the searches without the network. */
  offlineCatalogs: Catalog[];
  /** Returnable containers. */
  emptiesCatalogs: Catalog[];
  multiFilter: MultiFilter;
}

/** `pending`, `fetched` and `error` tell of the catalogue that the listing begins with. */
export interface CatalogState extends DataSlice<CatalogData> {
  readonly offlineCatalogFetched: boolean;
  /** The page of products that was asked for last. */
  readonly search: Pick<DataSlice<unknown>, 'error' | 'pending'>;
}

export const initialCatalogState: CatalogState = {
  ...initialSlice<CatalogData>({
    catalogs: [],
    offlineCatalogs: [],
    emptiesCatalogs: [],
    multiFilter: { categoryId: null, selectedTypes: [], isSoldByBrevanto: false },
  }),
  offlineCatalogFetched: false,
  search: { error: null, pending: false },
};
