import type { ProductRecord } from '#app/api/catalog/types';
import type { ProductPageName } from '#app/catalog/index';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { PageName } from '#app/core/config/page-name';
import { ordersLoads, packagesIn } from '#app/core/quantity/loads';

interface Place {
  configuration: ConfigurationName;
  pageName?: ProductPageName;
  url: string;
}

/** They name the load beside the quantity. */
const pagesWithUnit: (ProductPageName | undefined)[] = [
  PageName.BRAND,
  PageName.INSIGHT,
  PageName.PRODUCTDETAILMODAL,
  PageName.SUMMARY,
  'Promotions',
];

/** Whether quantities count pallets, containers and trucks. Elsewhere they count packages, also of a whole pallet. */
export const countsLoads = ({ configuration, pageName, url }: Place): boolean =>
  ordersLoads(configuration) && (url === '/cart' || pagesWithUnit.includes(pageName));

/** Packages in the unit of the record: what the product service multiplies out when the quantity is changed. */
export const inChosenLoad = (quantity: number, record: ProductRecord): number =>
  Math.round(quantity / packagesIn(record.unitCurrent?.packageType, record));
