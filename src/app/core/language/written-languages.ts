/** The areas have texts in these, each in `i18n/<language>.json`. */
export const languages = ['en-US', 'cs-CZ', 'ar-EG'] as const;

/**
 * The language whose texts stand in for another one: the same as it is spoken elsewhere, else English. So nobody
 * reads keys, and no file is asked for that isn't there.
 */
export const writtenLanguage = (code: string): string =>
  languages.find((language) => language === code) ??
  languages.find((language) => language.split('-')[0] === code.split('-')[0]) ??
  'en-US';
