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
export function rulesOf(code: string): Intl.PluralRules {
  // Outside Brazil "0" takes the plural, which browsers know of Portugal only.
  const spoken = code.startsWith('pt-') && code !== 'pt-BR' ? 'pt-PT' : code;
  return new Intl.PluralRules(Intl.PluralRules.supportedLocalesOf(spoken).length ? spoken : 'en');
}

/** The number may be written already, with the comma of its country: "1,04". */
export const formFor = (forms: NumberForms, count: unknown, rules: Intl.PluralRules): string =>
  forms[rules.select(Number(String(count ?? 0).replace(',', '.')))] ?? forms.other;
