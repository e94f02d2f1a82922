/**
 * What a list keeps for one depot. What was read for the whole outlet has no id and serves every depot. While no depot
 * is in force, the first entry serves.
 */
export const ofDepot = <T extends { id?: string }>(list: readonly T[], depotId?: string): T | undefined =>
  depotId ? (list.find(({ id }) => id === depotId) ?? list.find(({ id }) => !id)) : list[0];

/** Puts in what was read for one depot, in place of what was there for it. */
export const withDepot = <T extends { id?: string }>(list: readonly T[], entry: T): T[] => [
  ...list.filter(({ id }) => id !== entry.id),
  entry,
];
