/*
 * Describes two ways to get recommended products, and the shapes they use. One reads a titled set
 * for an outlet and store named in the path; the other posts products to match and gets a plain
 * list.
 */
import type { Product } from '#app/api/catalog/types';
import { get, post } from '#app/api/operation';

/** What the maker recommends to one outlet. */
export interface ProductRecommendation {
  title: string;
  subTitle: string;
  productDescription: string;
  products: Product[];
}

export interface AssociationRequest {
  group: string;
  productsToMatch: string[];
}

export const productRecommendationOperations = {
  getRecomendedProductsByIds: get<ProductRecommendation, { outletOuterId: string; storeId: string | number }>(
    '/storefrontapi/kav/productrecommendation/evaluate/{outletOuterId}/{storeId}',
  ),
};

/**
 * Has the same key as the table above, so the two cannot be merged into one client.
 */
export const dynamicAssociationsOperations = {
  getRecomendedProductsByIds: post<Product[], AssociationRequest>(
    '/storefrontapi/kav/dynamicassociations/evaluate',
    { body: true },
  ),
};
