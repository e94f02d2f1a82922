import type { ProductRecord } from '#app/api/catalog/types';
import type { ProductPageName } from '#app/catalog/index';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { PageName } from '#app/core/config/page-name';

interface Place {
  configuration: ConfigurationName;
  pageName?: ProductPageName;
  isCartPage: boolean;
}

/** Packages as whole pallets, containers or trucks, in the countries that order by those. */
export function inChosenLoad(
  quantity: number | undefined,
  record: ProductRecord | undefined,
  place: Place,
): number | undefined {
  const source = record && packagingOf(record, place);
  if (!quantity || !source) return quantity;
  const type = place.configuration === 'IT' ? record.unitCurrent?.packageType : record.packageTypeQel;
  const { packagesPerPallet, packagesPerFCL, packagesPerFTL } = source;
  const packages = { Pallet: packagesPerPallet, FCL: packagesPerFCL, FTL: packagesPerFTL }[type ?? ''];
  return packages && packages > 0 ? Math.round(quantity / packages) : quantity;
}

function packagingOf(record: ProductRecord, { configuration, pageName, isCartPage }: Place) {
  if (configuration !== 'QEL' && configuration !== 'IT') return undefined;
  if (isCartPage) return record.product;
  const isListed =
    pageName === PageName.BRAND || (configuration === 'IT' && pageName === PageName.PRODUCTDETAILMODAL);
  return isListed ? record : undefined;
}
