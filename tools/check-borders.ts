/*
 * Checks the source below `src/app` against rules about which area may import which, and which
 * files may contain certain code. Imports are read from the text by patterns and turned into
 * paths, which are judged one by one and then searched for circles, once between areas and once
 * between files. Other patterns are tried on the code itself. The same search first runs over
 * small samples that break a rule, so that a pattern that no longer matches is itself reported.
 * All findings come back as lines of text, and an empty list means that nothing was found.
 */
import { globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { configurationNames } from '#app/core/config/configuration-names';

/** Each area of the foundation knows only those before it. */
const foundation = ['api', 'core', 'ui'];
/** The root and the start know all areas; nobody knows them. */
const root = ['', 'start'];

interface Import {
  file: string;
  target: string;
}

/**
 * `cart/list/b` belongs to `cart`. A file directly below `src/app` has no folder and gets the
 * empty name, which `root` lists.
 */
const areaOf = (path: string): string => (path.includes('/') ? (path.split('/')[0] ?? '') : '');

/** Paths below `src/app`, without their ending. */
function importsOf(file: string, code: string): Import[] {
  // Takes static, bare and dynamic imports in any of the three quotes, but only paths that begin
  // with `#app/` or dots; packages are passed over.
  const targets = code.matchAll(/(?:\bfrom|\bimport)\s*\(?\s*['"`]((?:#app|\.{1,2})\/[^'"`]+)['"`]/g);
  // From `api/a.ts`, `../core/b` becomes `core/b`. From `cart/a.ts`, `../../testing/b` becomes
  // `../testing/b`, and the dots left in front mark it as outside of the client.
  return [...targets].map(([, path = '']) => ({
    file,
    target: path.startsWith('#app/') ? path.slice('#app/'.length) : join(dirname(file), path),
  }));
}

/** Why this file may not import that one. */
function breachOf({ file, target }: Import): string | undefined {
  const [from, to] = [areaOf(file), areaOf(target)];
  const isOutside = target.startsWith('..');
  if (isOutside && !file.endsWith('.spec.ts')) return 'only tests reach outside of the client';
  // Must follow the test above: what is still outside here comes from a spec, and its area would
  // be `..`, which no later rule knows.
  if (from === to || root.includes(from) || isOutside) return undefined;
  if (root.includes(to)) return 'nobody imports what starts the client';
  if (foundation.includes(from)) {
    if (!foundation.includes(to)) return 'api, core and ui know no feature area';
    // With api at 0, core at 1 and ui at 2, ui may import core, but core importing ui compares 2 <
    // 1 and is refused.
    const isBefore = foundation.indexOf(to) < foundation.indexOf(from);
    return isBefore ? undefined : 'of api, core and ui, each knows only those before it';
  }
  if (foundation.includes(to)) return undefined;
  // Tests set up what stands in the store, and so need what happens there.
  const isSetUp = file.endsWith('.spec.ts') && /(features|actions|effects|state)$/.test(target);
  // `orders/index` passes and `orders/list/b` does not, unless a spec takes a path with one of the
  // endings above.
  const isOffered = target === `${to}/index` || isSetUp;
  return isOffered ? undefined : 'import from the index file of the other area';
}

/** Writes an amount past `currencyFormat`, or shows a field of a record as the server sends it, without a pipe. */
const rawMoney = [
  /['"][^'"]*ui\/pipes\/money['"]/,
  /\b(?:CurrencyPipe|formatCurrency)\b|\|\s*currency\b/,
  /NumberFormat\([^)]*currency|style:\s*['"]currency['"]/,
  /currencySymbol\}\s*\$\{|currencySymbol\s*\+/,
  /\{\{[^}|()]*\.(?:\w*(?:Price|Total|Amount|Deposit)|price|total|amount)\s*\}\}/,
];

/**
 * The names go into the patterns unescaped, so they must hold no characters with a meaning there.
 */
const country = `(?:${configurationNames.join('|')})`;

/** What only some files may say. */
const reserved: [pattern: RegExp, files: RegExp, reason: string][] = [
  [/storefrontapi\//, /^api\//, 'paths of the server stand in api'],
  [/ViewEncapsulation\.None|::ng-deep/, /^(ui|layout|auth\/frame)\//, 'an area keeps its styles to itself'],
  [
    // Where the browser, the server and the settings keep the depot in force.
    /StorageKey\.(fulfillmentCenter|depotsOfOutlets)\b|CookieName\.CURRENT_(FULFILLMENT_CENTER|STORE)\b|'fulfillment_center'|\b(selectFfc(Id)?|settingsChangeFfcId)\b/,
    /^(depots|core\/config|core\/settings)\//,
    'ask depots/index who delivers (selectDepot, CurrentDepot)',
  ],
  [
    new RegExp(`'${country}'|(?<=(?:^|[{,])\\s*)${country}(?=:)`, 'm'),
    // The names themselves, the table, and "MM" for a month.
    /^(core\/config\/configuration-names|core\/country\/country-rules|ui\/calendar\/date-text)/,
    'what a country does differently is a rule in core/country/country-rules.ts',
  ],
  [
    // Named one by one, all of them load with whoever needs the first.
    /^export \{/m,
    /(?<!\/index\.ts)$/,
    'an index offers whole files, with `export *`',
  ],
  ...rawMoney.map((pattern): [RegExp, RegExp, string] => [
    pattern,
    // The table shows a price file as it was uploaded.
    /^(ui\/pipes\/|distributor\/prices\/price-table)/,
    'amounts of money go through `currencyFormat`, which knows who may see them',
  ]),
];

function breachesOfCode(file: string, code: string): string[] {
  // Specs may write what they like, but their imports are still judged by `breachOf`.
  if (file.endsWith('.spec.ts')) return [];
  const isOnScreen = /^@(Component|Directive|Pipe)\(/m.test(code);
  const callsServer =
    /\bHttpClient\b/.test(code) ||
    importsOf(file, code).some(({ target }) => /^api\/.+\/client$/.test(target));
  return [
    ...(isOnScreen && callsServer ? ['a screen leaves calls of the server to its area'] : []),
    ...reserved.flatMap(([pattern, files, reason]) => {
      // The second pattern names the files that are exempt; for the rule about `export {` that is
      // every file but an index below a folder. Only the first match counts, so a file gets one
      // line for each rule, however often it breaks it.
      const found = files.test(file) ? null : pattern.exec(code);
      return found ? [`${found[0].trim()}: ${reason}`] : [];
    }),
  ];
}

type Uses = Map<string, Set<string>>;

const usesOf = (imports: readonly Import[]): Uses => {
  const uses: Uses = new Map();
  for (const { file, target } of imports) uses.set(file, (uses.get(file) ?? new Set()).add(target));
  return uses;
};

/**
 * Imports within an area would be circles of one, so they drop out. Targets in the foundation or
 * the root do too, as `breachOf` already settles the order there.
 */
const usesOfAreas = (imports: readonly Import[]): Uses =>
  usesOf(
    imports
      .filter(({ file }) => !file.endsWith('.spec.ts'))
      .map(({ file, target }) => ({ file: areaOf(file), target: areaOf(target) }))
      .filter(({ file, target }) => file !== target && ![...foundation, ...root].includes(target)),
  );

/** The client starts without types, and without what is loaded when it is needed. */
const neededAtStart = (code: string): string =>
  code.replace(
    /\bimport\s*\(|\b(import|export) type [^;]*;|\bimport \{(\s*type \w+,?)+\s*\} from [^;]*;/g,
    '',
  );

/**
 * Targets carry no ending, so `.ts` must go from the importing file as well. Otherwise `cart/b` as
 * a target would not meet `cart/b.ts` as a key, and no way could be followed past its first step.
 */
const usesOfFiles = (files: Record<string, string>): Uses =>
  usesOf(
    Object.entries(files).flatMap(([file, code]) =>
      importsOf(file, neededAtStart(code)).map(({ target }) => ({ file: file.replace(/\.ts$/, ''), target })),
    ),
  );

/** Areas or files that import each other in a circle, one after another. */
function circleIn(uses: Uses): string[] {
  // Names whose imports have all been followed without finding a circle. They need no second look,
  // which keeps the search short where many ways lead to the same file.
  const done = new Set<string>();
  const follow = (one: string, way: string[]): string[] => {
    // The way up to the first meeting is cut off: a, b, c and then b again gives b, c, b.
    if (way.includes(one)) return [...way.slice(way.indexOf(one)), one];
    if (done.has(one)) return [];
    for (const next of uses.get(one) ?? []) {
      const circle = follow(next, [...way, one]);
      if (circle.length) return circle;
    }
    // Marked only after all its imports have been followed; a name still on the way must be caught
    // as a circle above.
    done.add(one);
    return [];
  };
  for (const one of uses.keys()) {
    const circle = follow(one, []);
    if (circle.length) return circle;
  }
  return [];
}

function findBreaches(files: Record<string, string>): string[] {
  const imports = Object.entries(files).flatMap(([file, code]) => importsOf(file, code));
  // Each search stops at its first circle, so another may show up only once that one is gone.
  const circles = [circleIn(usesOfAreas(imports)), circleIn(usesOfFiles(files))];
  return [
    ...imports.flatMap((one) => {
      const breach = breachOf(one);
      return breach ? [`src/app/${one.file}: ${one.target}: ${breach}`] : [];
    }),
    ...Object.entries(files).flatMap(([file, code]) =>
      breachesOfCode(file, code).map((breach) => `src/app/${file}: ${breach}`),
    ),
    ...circles
      .filter((circle) => circle.length)
      .map((circle) => `these import each other in a circle: ${circle.join(' > ')}`),
  ];
}

/** Every probe must be refused; else a rule has stopped working. */
const probes: Record<string, string>[] = [
  { 'ui/a.ts': "import { b } from '#app/cart/index';" },
  { 'core/a.ts': "import { b } from '#app/ui/b';" },
  { 'api/a.ts': "import { b } from '../core/b';" },
  { 'cart/a.ts': "import { b } from '#app/orders/list/b';" },
  { 'cart/deep/a.ts': "import { b } from '../../orders/list/b';" },
  { 'cart/a.ts': "const b = () => import('#app/orders/list/b');" },
  { 'cart/a.ts': 'const b = () => import(`#app/orders/list/b`);' },
  { 'cart/a.ts': "import { b } from '#app/start/b';" },
  { 'cart/a.ts': "import { b } from '../../testing/b';" },
  {
    'cart/a.ts': "import { b } from '#app/orders/index';",
    'orders/b.ts': "import { a } from '#app/cart/index';",
  },
  { 'cart/a.ts': "import { b } from './b';", 'cart/b.ts': "import { type A, a } from './a';" },
  { 'cart/index.ts': "export { b } from './b';" },
  { 'cart/a.ts': "import { B } from '#app/api/carts/client';\n@Component({})" },
  { 'cart/a.ts': "import { B } from '../api/carts/client';\n@Directive({})" },
  { 'cart/a.ts': '@Component({})\nclass A { http = inject(HttpClient); }' },
  { 'cart/a.ts': "const path = '/storefrontapi/kav/cart';" },
  { 'cart/a.ts': 'encapsulation: ViewEncapsulation.None' },
  { 'cart/a.css': '::ng-deep .b {}' },
  { 'cart/a.ts': 'readJson(StorageKey.fulfillmentCenter)' },
  { 'cart/a.ts': "localStorage.getItem('fulfillment_center')" },
  { 'start/a.ts': 'cookies.getCookie(CookieName.CURRENT_STORE)' },
  { 'cart/a.ts': 'store.selectSignal(selectFfcId)' },
  { 'home/a.ts': "const isItaly = country === 'IT';" },
  { 'home/a.html': "@if (country !== 'IT') {" },
  { 'home/a.ts': 'const pages = { IT: 1 };' },
  { 'home/a.ts': 'const pages = {\n  IT: 1,\n};' },
  { 'orders/a.ts': "import { writeMoney } from '#app/ui/pipes/money';" },
  { 'orders/a.ts': "import { CurrencyPipe } from '@angular/common';" },
  { 'orders/a.html': "<b>{{ sum() | currency: 'CZK' }}</b>" },
  { 'orders/a.ts': "new Intl.NumberFormat('cs', { style: 'currency' })" },
  { 'orders/a.ts': "amount.toLocaleString('cs', { style: 'currency' })" },
  { 'orders/a.ts': 'const text = `${format.currencySymbol}${sum}`;' },
  { 'orders/a.html': '<b>{{ order.total }}</b>' },
  { 'orders/a.ts': 'template: `<b>{{ line.placedPrice }}</b>`' },
];

/** The rules of docs/architecture.md about who may know whom, and who may write what. */
export function checkBorders(): string[] {
  // Each probe is checked as a small client of its own. It counts as refused if any rule objects,
  // whichever that is.
  const deaf = probes.filter((files) => !findBreaches(files).length);
  // The pattern is relative to the working directory, so the check has to run from the folder that
  // holds `src`. Paths lose `src/app/`, as the rules expect them to start with the area.
  const files = globSync('src/app/**/*.{ts,html,css}').map((path) => [
    path.slice('src/app/'.length),
    readFileSync(path, 'utf8'),
  ]);
  return [
    ...deaf.map((files) => `the border check no longer refuses ${JSON.stringify(files)}`),
    ...findBreaches(Object.fromEntries(files) as Record<string, string>),
  ];
}
