import { existsSync, globSync, readdirSync, readFileSync } from 'node:fs';
import { isNumberForms, type NumberForms } from '#app/core/language/number-forms';
import { languages } from '#app/core/language/written-languages';
import { writeFolder } from './written-files.ts';

interface Texts {
  [key: string]: Text | Texts;
}
export type Text = string | NumberForms;
/** Every text of an area by its whole key. */
type FlatTexts = Record<string, Text>;

const root = new URL('..', import.meta.url).pathname;
const source = `${root}src/app`;
const target = `${root}src/assets/localizations`;

/** The sign-in screen waits for the texts that these areas show. All others bring theirs along. */
const firstAreas = ['api', 'core', 'ui', 'auth'];

/**
 * Writes what the client loads: `<language>.json` for the first screen, `<language>/shared.json` for what every
 * signed-in user's first page shows, `<language>/<area>.json` for what else the pages of an area show, `files.json`
 * with the names of these, and `owners.json`, which tells in which file a key is to be found.
 */
export function joinLocalizations(): string[] {
  const problems: string[] = [];
  const english = readTexts('en-US', problems);
  const owners = new Map([...english].flatMap(([area, own]) => Object.keys(own).map((key) => [key, area])));
  const files = filesOf(owners);
  const portal = files.get('shared')?.find((key) => owners.get(key) === 'distributor');
  if (portal)
    problems.push(`Every customer would load ${portal}: home or the frame shows the distributors' portal`);
  const written = new Map<string, string>();
  for (const language of languages) {
    const texts = language === 'en-US' ? english : readTexts(language);
    // A text that is still missing shows in English, not as its key.
    const all: FlatTexts = Object.assign({}, ...english.values(), ...texts.values());
    const bind = language === 'my-MM' ? joinBurmeseWords : String;
    for (const [file, keys] of files) {
      const path = file === 'first' ? `${language}.json` : `${language}/${file}.json`;
      written.set(path, bind(JSON.stringify(Object.fromEntries(keys.map((key) => [key, all[key]])))));
    }
  }
  written.set('files.json', JSON.stringify([...files.keys()].filter((file) => file !== 'first')));
  written.set('owners.json', JSON.stringify(beginningsByFile(files, owners)));
  writeFolder(target, written);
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

const burmeseWords = new Intl.Segmenter('my', { granularity: 'word' });

/**
 * Burmese sets blanks between phrases only, and browsers end a line after any word that they know, also before the
 * ending of a verb. An invisible sign holds the words of a phrase together.
 */
const joinBurmeseWords = (text: string): string =>
  text.replace(/[\u1000-\u109f]+/g, (phrase) =>
    Array.from(burmeseWords.segment(phrase), ({ segment }) => segment).join('\u2060'),
  );

const flatten = (texts: Texts, prefix = ''): FlatTexts =>
  Object.assign(
    {},
    ...Object.entries(texts).map(([key, value]) =>
      typeof value === 'string' || isNumberForms(value)
        ? { [prefix + key]: value }
        : flatten(value, `${prefix}${key}.`),
    ),
  );

const codeOf = (area: string): string =>
  globSync(`${source}/${area}/**/*.{ts,html}`, { exclude: ['**/*.spec.ts'] })
    .map((file) => readFileSync(file, 'utf8'))
    .join('\n');

const keysIn = (code: string): string[] =>
  [...code.matchAll(/['"`]([\w-]+(?:\.[\w-]+)+)['"`]/g)].map(([, key = '']) => key);

const areasImportedIn = (code: string): string[] =>
  [...code.matchAll(/['"]#app\/([\w-]+)\//g)].map(([, area = '']) => area);

/**
 * The keys in each file. An area shows its own texts, those of the areas that it imports, and a few that it names.
 * What home shows, everybody loads; the texts of a distributor's pages stay with them.
 */
function filesOf(owners: Map<string, string>): Map<string, string[]> {
  // What starts the client knows all areas and shows nothing.
  const areas = readdirSync(source).filter((area) => area !== 'start');
  const codes = new Map(areas.map((area) => [area, codeOf(area)]));
  const keysOf = (some: readonly string[]): string[] => {
    const named = new Set(some.flatMap((area) => keysIn(codes.get(area) ?? '')));
    return [...owners].flatMap(([key, owner]) => (some.includes(owner) || named.has(key) ? [key] : []));
  };
  const shownBy = (page: string): string[] => {
    const shown = new Set([page]);
    // A set also visits what joins it on the way.
    for (const area of shown) for (const other of areasImportedIn(codes.get(area) ?? '')) shown.add(other);
    return keysOf([...shown]);
  };
  const first = keysOf(firstAreas);
  const shared = without(shownBy('home'), first);
  const laterAreas = areas.filter((area) => codes.get(area) && !firstAreas.includes(area));
  return new Map([
    ['first', first],
    ['shared', shared],
    ...laterAreas.map((area): [string, string[]] => [area, without(shownBy(area), [...first, ...shared])]),
  ]);
}

function without(keys: string[], others: string[]): string[] {
  const known = new Set(others);
  return keys.filter((key) => !known.has(key));
}

/** The shortest beginnings of keys that tell the file: "shared.nav" instead of each entry of the menu. */
function beginningsByFile(files: Map<string, string[]>, owners: Map<string, string>): Record<string, string> {
  const byBeginning = new Map<string, Set<string>>();
  const shared = new Set(files.get('shared'));
  for (const [key, owner] of owners) {
    if (firstAreas.includes(owner)) continue;
    for (const beginning of beginningsOf(key)) {
      const found = byBeginning.get(beginning) ?? new Set();
      byBeginning.set(beginning, found.add(shared.has(key) ? 'shared' : owner));
    }
  }
  const isClear = (beginning: string) => byBeginning.get(beginning)?.size === 1;
  return Object.fromEntries(
    [...byBeginning]
      .filter(([beginning]) => isClear(beginning) && !beginningsOf(beginning).slice(0, -1).some(isClear))
      .map(([beginning, [file = '']]) => [beginning, file]),
  );
}

/** "a.b.c" → "a", "a.b", "a.b.c" */
const beginningsOf = (key: string): string[] =>
  key.split('.').map((_, index, parts) => parts.slice(0, index + 1).join('.'));
