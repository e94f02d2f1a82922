/**
 * A text whose words follow a number, `count`: {"one": "{{ count }} crate", "other": "{{ count }} crates"}. Each
 * language writes the forms that it has, named as `Intl.PluralRules` names them.
 */
export type NumberForms = Readonly<Partial<Record<Intl.LDMLPluralRule, string>>> & { readonly other: string };

const names: readonly string[] = [
  'zero',
  'one',
  'two',
  'few',
  'many',
  'other',
] satisfies Intl.LDMLPluralRule[];

export const isNumberForms = (text: unknown): text is NumberForms =>
  typeof text === 'object' &&
  text !== null &&
  'other' in text &&
  Object.keys(text).every((name) => names.includes(name));

/** Languages that the browser knows nothing about have one and many, as English. */
export const rulesOf = (code: string): Intl.PluralRules =>
  new Intl.PluralRules(Intl.PluralRules.supportedLocalesOf(code).length ? code : 'en');

/** The number may be written already, with the comma of its country: "1,04". */
export const formFor = (forms: NumberForms, count: unknown, rules: Intl.PluralRules): string =>
  forms[rules.select(Number(String(count).replace(',', '.')))] ?? forms.other;
