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
 * Writes what the client loads: `<language>.json` for the first screen, `<language>/shared.json` for what several
 * further areas show, `<language>/<area>.json` for the rest of each, and `owners.json`, which tells in which file a
 * key is to be found.
 */
export function joinLocalizations(): string[] {
  const problems: string[] = [];
  const english = readTexts('en-US', problems);
  const owners = new Map([...english].flatMap(([area, own]) => Object.keys(own).map((key) => [key, area])));
  // The frame of the sign-in page shows a few texts of other areas.
  const namedFirst = keysIn(codeOf('auth')).filter((key) => owners.has(key));
  const files = filesOf(english, owners);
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
    for (const [file, areas] of files) {
      write(`${language}/${file}.json`, Object.assign({}, ...areas.map(textsOf)));
    }
  }
  const fileOf = new Map([...files].flatMap(([file, areas]) => areas.map((area) => [area, file])));
  write('owners.json', ownersOf(english, fileOf));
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

/** The areas whose texts each file holds. One that others show, too, leaves its own file empty. */
function filesOf(texts: Map<string, FlatTexts>, owners: Map<string, string>): Map<string, string[]> {
  const areas = readdirSync(source).filter((area) => !firstAreas.includes(area) && codeOf(area));
  const shared = new Set(
    areas.flatMap((area) => {
      const code = codeOf(area);
      const shown = [...areasImportedIn(code), ...keysIn(code).map((key) => owners.get(key) ?? area)];
      return shown.filter((other) => other !== area);
    }),
  );
  const [common, own] = [true, false].map((isShared) =>
    laterAreas(texts).filter((area) => shared.has(area) === isShared),
  );
  return new Map([
    ['shared', common ?? []],
    ...areas.map((area): [string, string[]] => [area, own?.includes(area) ? [area] : []]),
  ]);
}

/** The shortest beginnings of keys that tell the file: "shared.nav" instead of each entry of the menu. */
function ownersOf(texts: Map<string, FlatTexts>, fileOf: Map<string, string>): Record<string, string> {
  const byBeginning = new Map<string, Set<string>>();
  for (const area of laterAreas(texts)) {
    for (const key in texts.get(area)) {
      for (const beginning of beginningsOf(key)) {
        byBeginning.set(beginning, (byBeginning.get(beginning) ?? new Set()).add(fileOf.get(area) ?? area));
      }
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
