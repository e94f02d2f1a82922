import { globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { rolldown } from 'rolldown';

/**
 * What loads together anyway becomes one script each, with all that it needs and that stands in none before it. The
 * bundler makes a hundred of it.
 */
const together = {
  // What the sign-in page shows beside its form.
  signIn: [
    'src/app/ui/lang-select/lang-select.ts',
    'src/app/auth/frame/auth-footer.ts',
    'src/app/legal/index.ts',
    'src/app/start/background.ts',
  ],
  frame: ['src/app/app.features.ts', 'src/app/layout/frame/layout.ts', 'src/app/start/user-loads.ts'],
  home: ['src/app/home/main/main-page.ts'],
};

/**
 * The browser compiles the whole script beside the page, not each function at its first call, which takes a third of
 * the work off a start.
 */
const compileAtOnce = '//# allFunctionsCalledOnLoad\n';

interface Stats {
  outputs: Record<string, { entryPoint?: string }>;
}

/** Joins and shortens the scripts of a build. The answer names the file of each that is joined. */
export async function joinScripts(folder: string): Promise<Record<keyof typeof together, string>> {
  const scripts = globSync(`${folder}/{main,chunk}-*.js`);
  const main = scripts.map((script) => basename(script)).find((name) => name.startsWith('main')) ?? '';
  const { outputs } = JSON.parse(readFileSync(`${folder}/browser-stats.json`, 'utf8')) as Stats;
  const sourceOf = (script: string) => outputs[basename(script)]?.entryPoint ?? '';
  const unknown = Object.values(together)
    .flat()
    .find((source) => !scripts.some((script) => sourceOf(script) === source));
  if (unknown) throw new Error(`${unknown} does not load on its own any more, so nothing can join it.`);
  const bundle = await rolldown({ input: `${folder}/${main}`, preserveEntrySignatures: 'allow-extension' });
  const { output } = await bundle.generate({
    minify: true,
    entryFileNames: main,
    chunkFileNames: 'chunk-[hash].js',
    codeSplitting: {
      groups: [
        { name: 'main', tags: ['$initial'] },
        ...Object.entries(together).map(([name, sources]) => ({
          name,
          test: (script: string) => sources.includes(sourceOf(script)),
        })),
      ],
    },
  });
  await bundle.close();
  for (const script of scripts) rmSync(script);
  for (const script of output) {
    if (script.type !== 'chunk') continue;
    const isNeededAtOnce = script.isEntry || script.name === 'frame';
    writeFileSync(`${folder}/${script.fileName}`, (isNeededAtOnce ? compileAtOnce : '') + script.code);
  }
  const fileOf = (name: string) => output.find((script) => script.name === name)?.fileName ?? '';
  return { signIn: fileOf('signIn'), frame: fileOf('frame'), home: fileOf('home') };
}
