/** The background worker's groups of cached replies, as its configuration (ngsw-config.json) names them. */
export const dataGroups = [
  'performance',
  'performance2',
  'performance2d',
  'performance8h',
  'performance3',
  'freshness1',
  'freshness',
] as const;

export type DataGroup = (typeof dataGroups)[number];

/** Names every cached reply to `ClearCacheService`. */
export const allReplies = dataGroups.map((dataGroupName) => ({ dataGroupName }));

/** Forgotten when they may be out of date. The others ask the network first, and serve visits without one. */
export const purgedGroups = dataGroups.filter((group) => group.startsWith('performance'));
