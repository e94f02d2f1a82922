/** What a list keeps for one fulfilment centre. Before the user has chosen a centre, the first entry serves. */
export const ofCenter = <T extends { id?: string }>(list: readonly T[], centerId?: string): T | undefined =>
  centerId ? list.find(({ id }) => id === centerId) : list[0];

/** Puts in what was read for one centre, in place of what was there for it. */
export const withCenter = <T extends { id?: string }>(list: readonly T[], entry: T): T[] => [
  ...list.filter(({ id }) => id !== entry.id),
  entry,
];
