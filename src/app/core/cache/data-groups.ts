/** The background worker's groups that answer from their cache first. */
export const cacheFirstGroups = [
  'performance',
  'performance2',
  'performance2d',
  'performance3',
  'performance8h',
] as const;
