import { globSync, readFileSync } from 'node:fs';
import { languages } from '#app/core/language/written-languages';
import { keysInTemplates, textsWithVariables } from './assembled-keys.ts';
import { checkLanguage } from './check-language.ts';
import { checkPlaces } from './check-places.ts';
import { joinLocalizations, readTexts } from './localizations.ts';

/** What must be mended in the texts of some languages, and a line for each text that they still lack. */
export function checkLanguages(...codes: string[]): { problems: string[]; untranslated: string[] } {
  const findings = codes.map((code) => ({ code, ...checkLanguage(code) }));
  const lacking = new Map<string, string[]>();
  for (const { code, untranslated } of findings)
    for (const key of untranslated) lacking.set(key, [...(lacking.get(key) ?? []), code]);
  return {
    problems: findings.flatMap(({ problems }) => problems),
    untranslated: [...lacking].map(([key, those]) => `${key}: ${those.join(', ')}`),
  };
}

/** Pages name their entry in the menu, where they have one (`core/navigation/pages.ts`). */
const menuEntries = (code: string): string[] =>
  [...code.matchAll(/menu: (?:\{ name: |online\()'([\w-]+)'/g)].map(([, name]) => `shared.nav.${name}`);

/** Texts still to be translated show in English meanwhile, so they keep nobody from working. */
function checkTranslations(): string[] {
  const { problems, untranslated } = checkLanguages(...languages);
  if (untranslated.length)
    console.log(`${untranslated.length} texts still to be translated; "npm run texts" lists them.`);
  return problems;
}

/** Keys that the basket's errors name, and no screen shows. */
const neverShown = /-error-toolbar$/;

/** Every probe asks for a missing text by a key that ends in a variable, and must be refused. */
const probes = new Map([
  ['probe-type.ts', "export const text = (code: 'moq' | 'none') => `cart.errors.${code}`;"],
  ['probe-list.ts', "export default (['moq', 'none'] as const).map((code) => `cart.errors.${code}`);"],
  ['probe-entries.ts', "export default ['moq', 'none'].map((code) => `cart.errors.${code}`);"],
  ['probe-call.ts', "const text = (code: string) => `cart.errors.${code}`; export default text('none');"],
]);

/**
 * Every translation key that the code asks for must have an English text. A key is a quoted, dotted, lower-case path
 * whose first part is one of the groups in the text files. Keys are also put together, of a beginning and a name that
 * stands in the code. Where the name comes from the server, one text below the beginning is enough.
 */
export function checkTexts(): string[] {
  const problems = [...joinLocalizations(), ...checkTranslations()];
  const texts = new Map([...readTexts('en-US').values()].flatMap((area) => Object.entries(area)));
  const keys = [...texts.keys()];
  const known = new Set(keys);
  const groups = [...new Set(keys.map((key) => key.split('.')[0]))].join('|');
  const isKey = new RegExp(`^(?:${groups})\\.`);
  // What a template binds, as in [status]="order.status", is no text.
  const written = new RegExp(`(?<!\\]=)['"\`]((?:${groups})(?:\\.[A-Za-z0-9_-]+)+\\.?)['"\`$]`, 'g');
  const exists = (key: string) =>
    known.has(key) || (/[.-]$/.test(key) && keys.some((other) => other.startsWith(key)));

  const files = globSync('src/app/**/*.{ts,html}', { exclude: ['**/*.spec.ts'] });
  const codes = new Map(files.map((file) => [file, readFileSync(file, 'utf8')]));
  const withVariables = textsWithVariables(new Map([...codes, ...probes]));
  for (const [file, code] of [...codes, ...probes]) {
    const asked = [
      ...[...code.matchAll(written)].map(([, key = '']) => key),
      ...keysInTemplates(code),
      ...withVariables.flatMap(([place, text]) => (place === file ? text : [])),
      ...menuEntries(code),
    ].filter((key) => isKey.test(key) && !neverShown.test(key));
    const addsEndings = code.includes(" + '-");
    const missing = [...new Set(asked)].filter((key) => !exists(key) && !(addsEndings && exists(`${key}-`)));
    if (!probes.has(file)) problems.push(...missing.map((key) => `${file}: no English text for ${key}`));
    else if (!missing.length) problems.push(`the check of texts no longer refuses ${code}`);
  }
  return [...problems, ...checkPlaces(codes, texts)];
}
