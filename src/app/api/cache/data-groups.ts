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

/** The groups that answer from their cache first; the others ask the network first. */
export const cacheFirstGroups = dataGroups.filter((group) => group.startsWith('performance'));
