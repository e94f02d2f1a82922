/** A copy with the changes, or the record itself when they change nothing, so that its tile is not drawn anew. */
export function patched<T extends object>(record: T, changes: Partial<T>): T {
  const isSame = Object.entries(changes).every(([key, value]) => record[key as keyof T] === value);
  return isSame ? record : { ...record, ...changes };
}

/** The new list, or the old one when both hold the same records in the same order. */
export const keptList = <T>(old: T[], now: T[]): T[] =>
  old.length === now.length && now.every((item, index) => item === old[index]) ? old : now;

/** The new list with the old record wherever the server has sent the same one again. */
export function keptRecords<T extends { id?: string }>(old: readonly T[], now: T[]): T[] {
  const known = new Map(old.map((record) => [record.id, record]));
  return now.map((record) => {
    const before = known.get(record.id);
    return before && isEqual(before, record) ? before : record;
  });
}

/** Compares what has come as JSON. */
export function isEqual(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  const [keys, others] = [Object.keys(one), Object.keys(other)];
  return (
    keys.length === others.length &&
    keys.every(
      (key) => key in other && isEqual(one[key as keyof typeof one], other[key as keyof typeof other]),
    )
  );
}
