import { join } from 'node:path';
import type { Text } from './localizations.ts';

/** Texts whose values come with their names from the server. */
const filledByServer = new Set(['cart.summary-page.order-simulation-warning']);

type Codes = ReadonlyMap<string, string>;
type Texts = ReadonlyMap<string, Text>;

/** Every probe must be refused; else the check has stopped working. */
const probes = [
  "{{ 'a.wait' | translate }}",
  "{{ 'a.wait' | translate: { minutes } }}",
  "text('a.wait', { minutes: 5 })",
  "{{ 'a.wait' | translate: wait() }} wait = () => ({ minutes: 5 });",
  '<kav-marked-text text="a.wait" [values]="{ minutes: 5 }" />',
];

/** A text has named places, and whoever shows it fills them. Else people read "in {{ count }} min". */
export function checkPlaces(codes: Codes, texts: Texts): string[] {
  const probed: Texts = new Map([['a.wait', 'A new code in {{ count }} min']]);
  const deaf = probes.filter((probe) => !findEmptyPlaces(new Map([['a.ts', probe]]), probed).length);
  return [
    ...deaf.map((probe) => `the check of places no longer refuses ${probe}`),
    ...findEmptyPlaces(codes, texts),
  ];
}

function findEmptyPlaces(codes: Codes, texts: Texts): string[] {
  const imports = new Map([...codes].map(([file, code]) => [file, importsOf(file, code)]));
  return [...codes].flatMap(([file, code]) => {
    const uses = code.matchAll(
      /['"`]([\w-]+(?:\.[\w-]+)+)['"`](\s*\|\s*translate(?!\s*:))?(?:(?:\s*\|\s*translate\s*:|,)\s*\{([^{}]*)\})?/g,
    );
    return [...uses].flatMap(([, key = '', bare, values]) => {
      const places = filledByServer.has(key) ? [] : placesIn(texts.get(key) ?? '');
      if (!places.length) return [];
      // What is not written beside the key comes from near by.
      const given = bare
        ? ''
        : (values ??
          surroundings(file, imports)
            .map((near) => codes.get(near))
            .join('\n'));
      return places
        .filter((place) => !new RegExp(`\\b${place}\\b`).test(given))
        .map((place) => `${file}: nothing for "${place}" in ${key}`);
    });
  });
}

const placesIn = (text: Text): string[] => [
  ...new Set([...JSON.stringify(text).matchAll(/\{\{ ?(\w+) ?\}\}/g)].map(([, place = '']) => place)),
];

/** A component with its template, what it imports, down to the third file, and who imports it. */
function surroundings(file: string, imports: ReadonlyMap<string, string[]>): string[] {
  const own = component(file);
  const importsOfAll = (files: string[]) => files.flatMap((one) => imports.get(one) ?? []);
  const imported = importsOfAll(own);
  const further = importsOfAll(imported);
  const importers = [...imports].filter(([, names]) => names.includes(file)).map(([name]) => name);
  return [...new Set([...own, ...imported, ...further, ...importsOfAll(further), ...importers])];
}

const importsOf = (file: string, code: string): string[] =>
  [...code.matchAll(/from '([.#][^']+)'/g)].flatMap(([, path = '']) =>
    component(`${path.startsWith('#') ? path.replace('#app', 'src/app') : join(file, '..', path)}.ts`),
  );

const component = (file: string): string[] => {
  const name = file.replace(/\.\w+$/, '');
  return [`${name}.ts`, `${name}.html`];
};
