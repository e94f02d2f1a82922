import { globSync, readFileSync } from 'node:fs';
import { languages } from '#app/core/language/written-languages';
import { checkLanguage } from './check-language.ts';
import { joinLocalizations, readTexts } from './localizations.ts';

/** Finds what must be mended, and names what may be. */
export function checkLanguages(...codes: string[]): string[] {
  const findings = codes.map(checkLanguage);
  for (const note of findings.flatMap(({ notes }) => notes)) console.log(note);
  return findings.flatMap(({ problems }) => problems);
}

/**
 * Every translation key that stands in the code must have an English text.
 * A key is a quoted, dotted, lower-case path whose first part is one of the groups in the text files.
 * Keys that are built at run time end in a dot in the code; one text below them is enough.
 */
export function checkTexts(): string[] {
  const problems = [...joinLocalizations(), ...checkLanguages(...languages)];
  const keys = [...readTexts('en-US').values()].flatMap((texts) => Object.keys(texts));
  const known = new Set(keys);
  const groups = [...new Set(keys.map((key) => key.split('.')[0]))].join('|');
  const pattern = new RegExp(`['"\`]((?:${groups})(?:\\.[A-Za-z0-9_-]+)+\\.?)['"\`$]`, 'g');
  for (const file of globSync('src/app/**/*.{ts,html}', { exclude: ['**/*.spec.ts'] })) {
    for (const [, key = ''] of readFileSync(file, 'utf8').matchAll(pattern)) {
      const found = key.endsWith('.') ? keys.some((other) => other.startsWith(key)) : known.has(key);
      if (!found) problems.push(`${file}: no English text for ${key}`);
    }
  }
  return problems;
}
