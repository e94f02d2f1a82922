import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';

/** Compressed bytes of scripts and styles that may load before the sign-in screen shows. */
const budget = 175_000;
const signInScreen = 'src/app/auth/routes.ts';

interface Stats {
  outputs: Record<string, { entryPoint?: string; imports: { path: string; kind: string }[] }>;
}

/** Everything that the entry and the sign-in screen import at once, measured as it travels. */
export function measureFirstLoad(folder: string): number {
  const { outputs } = JSON.parse(readFileSync(`${folder}/browser-stats.json`, 'utf8')) as Stats;
  const needed = new Set<string>();
  const add = (file: string) => {
    if (needed.has(file)) return;
    needed.add(file);
    for (const { path, kind } of outputs[file]?.imports ?? []) {
      if (kind === 'import-statement') add(path);
    }
  };
  for (const [file, { entryPoint }] of Object.entries(outputs)) {
    if (entryPoint === 'src/main.ts' || entryPoint === signInScreen || file.startsWith('styles')) add(file);
  }
  const files = [...needed].filter((file) => /\.(js|css)$/.test(file));
  return files.reduce((sum, file) => sum + gzipSync(readFileSync(`${folder}/${file}`)).length, 0);
}

export function checkBudget(folder: string): string[] {
  const size = measureFirstLoad(folder);
  console.log(`First load: ${(size / 1000).toFixed(1)} kB of ${budget / 1000} kB`);
  return size > budget
    ? ['The first load is over its budget. Load later what the sign-in screen does not need.']
    : [];
}
