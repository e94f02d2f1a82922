/** A copy with the changes, or the record itself when they change nothing, so that its tile is not drawn anew. */
export function patched<T extends object>(record: T, changes: Partial<T>): T {
  const isSame = Object.entries(changes).every(([key, value]) => record[key as keyof T] === value);
  return isSame ? record : { ...record, ...changes };
}

/** The new list, or the old one when both hold the same records in the same order. */
export const keptList = <T>(old: T[], now: T[]): T[] =>
  old.length === now.length && now.every((item, index) => item === old[index]) ? old : now;
