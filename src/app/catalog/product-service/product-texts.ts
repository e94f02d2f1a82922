import type { Product, ProductRecord } from '#app/api/catalog/types';
import { escapeHtml } from '#app/core/text/string-helpers';

/** "<b>Bottle</b> | 0.5 l - Crate of 20", as markup; what the server sent is escaped in it. */
export function productMeasures(record: ProductRecord, withUnitType: boolean): string {
  const sizes = [record.unitName, record.packageName]
    .filter((text) => text !== undefined && text !== null && text !== '')
    .map((text) => escapeHtml(text ?? ''))
    .join(' - ');
  const type = withUnitType && record.unitType ? `<b>${escapeHtml(record.unitType)}</b>` : '';
  return [type, sizes].filter(Boolean).join('&nbsp;|&nbsp;') || '-';
}

/** Names the unit that the base-unit price is for. */
export function baseUnitOfMeasure(record: ProductRecord): string {
  const { baseProduct, packageType } = record.product ?? (record as ProductRecord & Product);
  return baseProduct?.unitOfMeasure || baseProduct?.packageType || packageType || 'Case';
}
