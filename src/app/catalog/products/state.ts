import type { Aggregation, Product } from '#app/api/catalog/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface ProductsData {
  aggregations: Aggregation[];
  products: Product[];
  totalCount: number | null;
}

export type ProductsState = DataSlice<ProductsData>;

export const initialProductsState: ProductsState = initialSlice<ProductsData>({
  aggregations: [],
  products: [],
  totalCount: null,
});
