/** The country businesses that a build can be made for. Each has a theme of its name. */
export const configurationNames = [
  'QEL',
  'VN',
  'IT',
  'MZUB',
  'GR',
  'NG',
  'KH',
  'RE',
  'EG',
  'HU',
  'CZ',
  'SA',
  'MY',
  'RW',
  'MM',
  'SG',
  'NC',
  'JM',
] as const;

export type ConfigurationName = (typeof configurationNames)[number];
