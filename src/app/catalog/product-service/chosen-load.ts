import type { ProductRecord } from '#app/api/catalog/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { PageName } from '#app/core/config/page-name';
import { packagesInLoad } from '#app/core/quantity/units';
import type { ProductPageName } from './product-prices';

export interface Place {
  configuration: ConfigurationName;
  pageName?: ProductPageName;
  url: string;
}

/** The strip of products on home shows the cards of the catalogue. */
export const isCatalogue = (pageName?: ProductPageName): boolean =>
  pageName === PageName.BRAND || pageName === PageName.HOMEPRODUCTS;

/** They name the load beside the quantity. */
const pagesWithUnit: (ProductPageName | undefined)[] = [
  PageName.INSIGHT,
  PageName.PRODUCTDETAILMODAL,
  PageName.SUMMARY,
  'Promotions',
];

/**
 * How many packages one stands for in the quantity of a product: those of a pallet, container or truck where the unit
 * is named beside it. Elsewhere quantities count packages, also of what is ordered by the pallet.
 */
export const packagesInOne = (record: ProductRecord, { configuration, pageName, url }: Place): number =>
  url === '/cart' || isCatalogue(pageName) || pagesWithUnit.includes(pageName)
    ? packagesInLoad(record, configuration)
    : 1;
