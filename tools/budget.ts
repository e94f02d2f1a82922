import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { languages } from './localizations.ts';

/** Compressed bytes of scripts, styles and texts that may load before the sign-in screen shows. */
const budget = 173_000;
interface Stats {
  outputs: Record<
    string,
    { entryPoint?: string; imports: { path: string; kind: string }[]; inputs: Record<string, unknown> }
  >;
}

const readStats = (folder: string): Stats =>
  JSON.parse(readFileSync(`${folder}/browser-stats.json`, 'utf8')) as Stats;

/** The scripts and styles that the sign-in screen needs before it shows. */
function filesOfFirstScreen(folder: string): string[] {
  const { outputs } = readStats(folder);
  const needed = new Set<string>();
  const add = (file: string) => {
    if (needed.has(file)) return;
    needed.add(file);
    for (const { path, kind } of outputs[file]?.imports ?? []) {
      if (kind === 'import-statement') add(path);
    }
  };
  Object.keys(outputs)
    .filter((file) => outputs[file]?.entryPoint === 'src/main.ts' || file.startsWith('styles'))
    .forEach(add);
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
