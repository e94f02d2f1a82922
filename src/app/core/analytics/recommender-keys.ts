import { readJson } from '#app/core/storage/storage-service';

const storageKey = 'recommendationKey';

const readAll = (): Record<string, string> => readJson(storageKey) ?? {};
const writeAll = (keys: Record<string, string>) => localStorage.setItem(storageKey, JSON.stringify(keys));

/** Which recommendation a product in the cart came from, by its SKU. They go with the order. */
export const recommenderKeys = {
  get: (sku: string): string | undefined => readAll()[sku] || undefined,
  set: (sku: string, key: string): void => writeAll({ ...readAll(), [sku]: key }),
  clear(sku: string): void {
    const { [sku]: key, ...others } = readAll();
    if (key !== undefined) writeAll(others);
  },
  clearAll: (): void => localStorage.removeItem(storageKey),
};
