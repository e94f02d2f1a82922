/** One value to filter by. */
export interface FilterItem {
  name: string;
  value: string;
  /** The text shown where it isn't the value. */
  label?: string;
}

export const isSameFilter = (a: FilterItem, b: FilterItem): boolean =>
  a.name === b.name && a.value === b.value;
