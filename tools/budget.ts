import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { languages } from './localizations.ts';

/** Compressed bytes of scripts, styles and texts that may load before the sign-in screen shows. */
const budget = 179_000;
/** The client, and what its router loads for a person who is not signed in. */
const firstScreen = [
  'src/main.ts',
  'src/app/auth/routes.ts',
  'src/app/auth/frame/auth-wrapper.ts',
  'src/app/auth/sign-in/login.ts',
];

interface Stats {
  outputs: Record<
    string,
    { entryPoint?: string; imports: { path: string; kind: string }[]; inputs: Record<string, unknown> }
  >;
}

const readStats = (folder: string): Stats =>
  JSON.parse(readFileSync(`${folder}/browser-stats.json`, 'utf8')) as Stats;

/** The script into which the bundler has put this source file. */
export function fileWith(source: string, folder: string): string {
  const found = Object.entries(readStats(folder).outputs).find(([, { inputs }]) => source in inputs);
  if (!found) throw new Error(`${source} is in no script.`);
  return found[0];
}

/** The scripts and styles that the sign-in screen needs before it shows. */
export function filesOfFirstScreen(folder: string): string[] {
  const { outputs } = readStats(folder);
  const needed = new Set<string>();
  const add = (file: string) => {
    if (needed.has(file)) return;
    needed.add(file);
    for (const { path, kind } of outputs[file]?.imports ?? []) {
      if (kind === 'import-statement') add(path);
    }
  };
  const files = Object.keys(outputs);
  for (const entryPoint of firstScreen) {
    const file = files.find((name) => outputs[name]?.entryPoint === entryPoint);
    if (!file) throw new Error(`${entryPoint} does not load on its own any more, so it cannot be measured.`);
    add(file);
  }
  files.filter((file) => file.startsWith('styles')).forEach(add);
  return [...needed].filter((file) => /\.(js|css)$/.test(file));
}

/** Measured as it travels. */
function measureFirstLoad(folder: string): number {
  const size = (file: string) => gzipSync(readFileSync(`${folder}/${file}`)).length;
  const texts = languages.map((language) => size(`assets/localizations/${language}.json`));
  return filesOfFirstScreen(folder).reduce((sum, file) => sum + size(file), Math.max(...texts));
}

export function checkBudget(folder: string): string[] {
  const size = measureFirstLoad(folder);
  console.log(`First load: ${(size / 1000).toFixed(1)} kB of ${budget / 1000} kB`);
  return size > budget
    ? ['The first load is over its budget. Load later what the sign-in screen does not need.']
    : [];
}
