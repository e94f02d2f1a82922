/** Each area has a file of texts for these, `i18n/<language>.json`. One that has none yet shows English. */
export const languages = [
  'en-US',
  'cs-CZ',
  'ar-EG',
  'vi-VN',
  'el-GR',
  'it-IT',
  'fr-FR',
  'pt-MZ',
  'hu-HU',
  'ms-MY',
  'zh-CN',
  'km-KH',
  'my-MM',
  'rw-RW',
] as const;

type FirstPart<Code> = Code extends `${infer Language}-${string}` ? Language : never;
/** A language without its country: "en", "cs". */
export type WrittenLanguage = FirstPart<(typeof languages)[number]>;

/**
 * The language whose texts stand in for another one: the same as it is spoken elsewhere, else English. So nobody
 * reads keys, and no file is asked for that isn't there.
 */
export const writtenLanguage = (code: string): string =>
  languages.find((language) => language === code) ??
  languages.find((language) => language.split('-')[0] === code.split('-')[0]) ??
  'en-US';
