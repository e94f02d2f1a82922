import { existsSync, globSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

interface Texts {
  [key: string]: string | Texts;
}
/** Every text of an area by its whole key. */
type FlatTexts = Record<string, string>;

const root = new URL('..', import.meta.url).pathname;
const source = `${root}src/app`;
const target = `${root}src/assets/localizations`;
export const languages = ['en-US', 'cs-CZ', 'ar-EG'] as const;

/** The sign-in screen waits for the texts that these areas show. All others bring theirs along. */
const firstAreas = ['api', 'core', 'ui', 'auth'];

/**
 * Writes what the client loads: `<language>.json` for the first screen, `<language>/<area>.json` for each further
 * area, and `areas.json`, which tells whose texts an area shows and where a key is to be found.
 */
export function joinLocalizations(): string[] {
  const problems: string[] = [];
  const english = readTexts('en-US', problems);
  const owners = new Map([...english].flatMap(([area, own]) => Object.keys(own).map((key) => [key, area])));
  // The frame of the sign-in page shows a few texts of other areas.
  const namedFirst = keysIn(codeOf('auth')).filter((key) => owners.has(key));
  rmSync(target, { recursive: true, force: true });
  for (const language of languages) {
    const texts = language === 'en-US' ? english : readTexts(language, problems);
    for (const [area, known] of english) {
      const own = texts.get(area) ?? {};
      for (const key in known) if (!(key in own)) problems.push(`${language}: no text for ${key} of ${area}`);
      for (const key in own) {
        if (!(key in known)) problems.push(`${language}: ${key} of ${area} is unknown in English`);
      }
    }
    // A text that is still missing shows in English, not as its key.
    const textsOf = (area: string) => ({ ...english.get(area), ...texts.get(area) });
    mkdirSync(`${target}/${language}`, { recursive: true });
    const all: FlatTexts = Object.assign({}, ...[...english.keys()].map(textsOf));
    const named = Object.fromEntries(namedFirst.map((key) => [key, all[key]]));
    write(`${language}.json`, Object.assign(named, ...firstAreas.map(textsOf)));
    for (const area of laterAreas(english)) write(`${language}/${area}.json`, textsOf(area));
  }
  write('areas.json', { shows: areasShown(english, owners), owners: ownersOf(english) });
  return problems;
}

/** The texts of one language by area. */
export function readTexts(language: string, problems: string[] = []): Map<string, FlatTexts> {
  const areas = new Map<string, FlatTexts>();
  const owners = new Map<string, string>();
  for (const area of readdirSync(source)) {
    const file = `${source}/${area}/i18n/${language}.json`;
    if (!existsSync(file)) continue;
    const texts = flatten(JSON.parse(readFileSync(file, 'utf8')) as Texts);
    areas.set(area, texts);
    for (const key in texts) {
      const other = owners.get(key);
      if (other) problems.push(`${language}: ${key} stands in ${other} and in ${area}`);
      owners.set(key, area);
    }
  }
  return areas;
}

const write = (file: string, content: object) => writeFileSync(`${target}/${file}`, JSON.stringify(content));

const flatten = (texts: Texts, prefix = ''): FlatTexts =>
  Object.assign(
    {},
    ...Object.entries(texts).map(([key, value]) =>
      typeof value === 'string' ? { [prefix + key]: value } : flatten(value, `${prefix}${key}.`),
    ),
  );

const laterAreas = (texts: Map<string, FlatTexts>) =>
  [...texts.keys()].filter((area) => !firstAreas.includes(area));

const codeOf = (area: string): string =>
  globSync(`${source}/${area}/**/*.{ts,html}`, { exclude: ['**/*.spec.ts'] })
    .map((file) => readFileSync(file, 'utf8'))
    .join('\n');

const keysIn = (code: string): string[] =>
  [...code.matchAll(/['"`]([\w-]+(?:\.[\w-]+)+)['"`]/g)].map(([, key = '']) => key);

const areasImportedIn = (code: string): string[] =>
  [...code.matchAll(/['"]#app\/([\w-]+)\//g)].map(([, area = '']) => area);

/** An area shows its own texts, those whose keys stand in its code, and those of the areas that it imports. */
function areasShown(texts: Map<string, FlatTexts>, owners: Map<string, string>): Record<string, string[]> {
  const direct = new Map<string, Set<string>>();
  for (const area of readdirSync(source)) {
    const code = codeOf(area);
    if (!code || firstAreas.includes(area)) continue;
    const named = keysIn(code).map((key) => owners.get(key) ?? area);
    direct.set(area, new Set([...areasImportedIn(code), ...named]));
  }
  const reach = (area: string, seen: Set<string>): Set<string> => {
    if (seen.has(area) || !direct.has(area)) return seen;
    seen.add(area);
    for (const other of direct.get(area) ?? []) reach(other, seen);
    return seen;
  };
  const withTexts = laterAreas(texts);
  return Object.fromEntries(
    [...direct.keys()].map((area) => [area, withTexts.filter((other) => reach(area, new Set()).has(other))]),
  );
}

/** The shortest beginnings of keys that tell the area: "shared.nav" instead of each entry of the menu. */
function ownersOf(texts: Map<string, FlatTexts>): Record<string, string> {
  const byBeginning = new Map<string, Set<string>>();
  for (const area of laterAreas(texts)) {
    for (const key in texts.get(area)) {
      for (const beginning of beginningsOf(key)) {
        byBeginning.set(beginning, (byBeginning.get(beginning) ?? new Set()).add(area));
      }
    }
  }
  const isClear = (beginning: string) => byBeginning.get(beginning)?.size === 1;
  return Object.fromEntries(
    [...byBeginning]
      .filter(([beginning]) => isClear(beginning) && !beginningsOf(beginning).slice(0, -1).some(isClear))
      .map(([beginning, [area = '']]) => [beginning, area]),
  );
}

/** "a.b.c" → "a", "a.b", "a.b.c" */
const beginningsOf = (key: string): string[] =>
  key.split('.').map((_, index, parts) => parts.slice(0, index + 1).join('.'));
