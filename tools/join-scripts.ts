import { globSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { rolldown } from 'rolldown';

/**
 * What loads together anyway becomes one script each, with all that it needs and that stands in none before it. The
 * bundler makes a hundred of it.
 */
const together = {
  // What the sign-in page shows beside its form, and what every dialog needs.
  signIn: [
    'src/app/ui/lang-select/lang-select.ts',
    'src/app/auth/frame/auth-footer.ts',
    'src/app/legal/index.ts',
    'src/app/start/background.ts',
    'src/app/app.modals.ts',
  ],
  frame: [
    'src/app/app.features.ts',
    'src/app/layout/frame/layout.ts',
    'src/app/start/signed-in-loader.ts',
    'src/app/core/language/date-locales.ts',
  ],
  home: ['src/app/home/main/main-page.ts', 'src/app/home/routes.ts'],
};

/** What a tap opens, one script each. */
const openedByTap = {
  order: 'src/app/order-details/dialog/order-modal.ts',
  portalOrder: 'src/app/distributor/order-dialog/distributor-order-modal.ts',
  profile: 'src/app/profile/page/profile-page.ts',
};

/** The checkout shares much with what a tap opens. That stands apart, so that neither needs the other. */
const checkout = 'src/app/checkout/page/checkout-page.ts';

/** What stays apart from the other pages and dialogs of its area. */
const apart = [
  'src/app/home/main/widgets/',
  'src/app/layout/faq-icon/',
  'src/app/layout/tutorial',
  'src/app/auth/identity-provider/identity-provider-client.ts',
];

/** What few people open, or nobody without a network. The background worker does not fetch it ahead. */
const rare =
  /^(portalOrder$|of distributor$|of registration$)|identity-provider-client|applicationinsights|excel-file|fflate/;

/**
 * The browser compiles the whole script beside the page, not each function at its first call, which takes a third of
 * the work off a start.
 */
const compileAtOnce = '//# allFunctionsCalledOnLoad\n';

interface Stats {
  outputs: Record<string, { entryPoint?: string; imports: { path: string; kind: string }[] }>;
}

/** The scripts that the frame of signed-in users and the home page need beside the first one. */
export type StartScripts = Record<'frame' | 'home', string[]>;

/** What weighs how much. It names the source files, so it lies beside what is served. */
export const statsOf = (folder: string): string => `${folder}-stats.json`;

/** Joins and shortens the scripts of a build. */
export async function joinScripts(folder: string): Promise<StartScripts> {
  renameSync(`${folder}/browser-stats.json`, statsOf(folder));
  const scripts = globSync(`${folder}/{main,chunk}-*.js`).map((script) => basename(script));
  const main = scripts.find((name) => name.startsWith('main')) ?? '';
  const { outputs } = JSON.parse(readFileSync(statsOf(folder), 'utf8')) as Stats;
  const scriptOf = (source: string): string => {
    const script = scripts.find((name) => outputs[name]?.entryPoint === source);
    if (!script) throw new Error(`${source} does not load on its own any more, so nothing can join it.`);
    return script;
  };
  const neededBy = (source: string): Set<string> => {
    const needed = new Set([scriptOf(source)]);
    for (const script of needed) {
      for (const { path, kind } of outputs[script]?.imports ?? []) {
        if (kind === 'import-statement') needed.add(path);
      }
    }
    return needed;
  };
  /** Who needs each script: an area, with all of its pages and dialogs, or what stands apart. */
  const users = new Map<string, Set<string>>();
  for (const script of scripts) {
    const source = outputs[script]?.entryPoint;
    if (!source || script === main) continue;
    const area = /^src\/app\/([\w-]+)\//.exec(source)?.[1];
    const user = apart.find((path) => source.startsWith(path)) ?? area ?? source;
    for (const needed of neededBy(source)) users.set(needed, (users.get(needed) ?? new Set()).add(user));
  }
  const areas = new Map<string, Set<string>>();
  // What many need comes first, since a script takes along what it needs and what stands in none before it.
  for (const [script, [...needing]] of [...users].sort(([, a], [, b]) => b.size - a.size)) {
    // Libraries share some code too, which no area needs.
    const isShared = needing.length > 1 && needing.some((user) => !user.includes('/'));
    const area = isShared ? 'several' : needing.join(' ');
    areas.set(area, (areas.get(area) ?? new Set()).add(script));
  }
  const group = (name: string, members: Set<string>) => ({
    name,
    test: (script: string) => members.has(basename(script)),
  });

  const { signIn, frame, home } = together;
  const checkoutParts = neededBy(checkout);
  const tapParts = Object.values(openedByTap).flatMap((source) => [...neededBy(source)]);
  /** Nobody should load a whole dialog for a part that many areas need. */
  const isShared = (part: string) => checkoutParts.has(part) || (users.get(part)?.size ?? 0) > 2;
  const groups = [
    group('signIn', new Set(signIn.map(scriptOf))),
    group('frame', new Set(frame.map(scriptOf))),
    group('home', new Set(home.map(scriptOf))),
    group('shared', new Set(tapParts.filter(isShared))),
    ...Object.entries(openedByTap).map(([name, source]) => group(name, neededBy(source))),
    ...[...areas].map(([area, members]) => group(`of ${area.replaceAll('/', ' ')}`, members)),
  ];

  const bundle = await rolldown({ input: `${folder}/${main}`, preserveEntrySignatures: 'allow-extension' });
  const { output } = await bundle.generate({
    minify: true,
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => (rare.test(name) ? 'rare-[hash].js' : 'chunk-[hash].js'),
    codeSplitting: { groups: [{ name: 'main', tags: ['$initial'] }, ...groups] },
  });
  await bundle.close();
  for (const script of scripts) rmSync(`${folder}/${script}`);
  for (const script of output) {
    if (script.type !== 'chunk') continue;
    // A release takes it from the server, and without a network nobody has it.
    const needsRare = script.imports.some((file) => file.startsWith('rare-'));
    if (needsRare && !script.fileName.startsWith('rare-')) {
      throw new Error(`${script.name} is fetched ahead, but cannot run without what is called rare.`);
    }
    const isNeededAtOnce = script.isEntry || script.name === 'frame';
    writeFileSync(`${folder}/${script.fileName}`, (isNeededAtOnce ? compileAtOnce : '') + script.code);
  }
  const [{ fileName: first }] = output;
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  writeFileSync(`${folder}/index.html`, page.replace(main, first));
  const neededFor = (name: string) =>
    output.flatMap((script) =>
      script.type === 'chunk' && script.name === name
        ? [...script.imports.filter((file) => file !== first), script.fileName]
        : [],
    );
  return { frame: neededFor('frame'), home: neededFor('home') };
}
