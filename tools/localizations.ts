import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';

interface Texts {
  [key: string]: string | Texts;
}

const root = new URL('..', import.meta.url).pathname;
const areas = `${root}src/app`;
const target = `${root}src/assets/localizations`;
export const languages = ['en-US', 'cs-CZ', 'ar-EG'] as const;

/** Joins the areas' texts into the one file per language that the client loads. */
export function joinLocalizations(): string[] {
  const problems: string[] = [];
  const byLanguage = new Map(languages.map((language) => [language as string, read(language, problems)]));
  const english = byLanguage.get('en-US') ?? {};
  mkdirSync(target, { recursive: true });
  for (const [language, texts] of byLanguage) {
    for (const key of keysOf(english)) {
      if (textAt(texts, key) === undefined) problems.push(`${language}: no text for ${key}`);
    }
    for (const key of keysOf(texts)) {
      if (textAt(english, key) === undefined) problems.push(`${language}: ${key} is unknown in English`);
    }
    // A text that is still missing shows in English, not as its key.
    writeFileSync(`${target}/${language}.json`, JSON.stringify(merge(structuredClone(english), texts)));
  }
  return problems;
}

export function keysOf(texts: Texts, prefix = ''): string[] {
  return Object.entries(texts).flatMap(([key, value]) =>
    typeof value === 'string' ? [prefix + key] : keysOf(value, `${prefix}${key}.`),
  );
}

export const readTexts = (language: string): Texts => read(language, []);

function read(language: string, problems: string[]): Texts {
  const texts: Texts = {};
  for (const area of readdirSync(areas)) {
    const file = `${areas}/${area}/i18n/${language}.json`;
    if (!existsSync(file)) continue;
    const part = JSON.parse(readFileSync(file, 'utf8')) as Texts;
    for (const key of keysOf(part)) {
      if (textAt(texts, key) !== undefined)
        problems.push(`${language}: ${key} of ${area} stands in another area too`);
    }
    merge(texts, part);
  }
  return texts;
}

function textAt(texts: Texts, key: string): string | undefined {
  let at: string | Texts | undefined = texts;
  for (const part of key.split('.')) at = typeof at === 'object' ? at[part] : undefined;
  return typeof at === 'string' ? at : undefined;
}

function merge(into: Texts, from: Texts): Texts {
  for (const [key, value] of Object.entries(from)) {
    const present = into[key];
    if (typeof value === 'object' && typeof present === 'object') merge(present, value);
    else into[key] = value;
  }
  return into;
}
