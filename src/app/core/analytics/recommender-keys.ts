import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

const readAll = (): Record<string, string> => readJson(StorageKey.recommenderKeys) ?? {};
const writeAll = (keys: Record<string, string>) =>
  localStorage.setItem(StorageKey.recommenderKeys, JSON.stringify(keys));

/** Which recommendation a product in the cart came from, by its SKU. They go with the order. */
export const recommenderKeys = {
  get: (sku: string): string | undefined => readAll()[sku] || undefined,
  set: (sku: string, key: string): void => writeAll({ ...readAll(), [sku]: key }),
  clear(sku: string): void {
    const { [sku]: key, ...others } = readAll();
    if (key !== undefined) writeAll(others);
  },
  clearAll: (): void => localStorage.removeItem(StorageKey.recommenderKeys),
};
