/*
 * Adds up the gzipped sizes of the scripts and styles that a built index.html names, and returns
 * one problem if they exceed the budget, else an empty list. What those files load in turn counts
 * only where the page names it too.
 */
import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { statsOf } from './join-scripts.ts';

/** Compressed bytes of scripts and styles that may load before the sign-in screen shows. */
const budget = 177_000;

function measureFirstLoad(folder: string): number {
  const size = (file: string) => gzipSync(readFileSync(`${folder}/${file}`)).length;
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  // A page may name a file twice, as for a preload and again as a script, yet it loads once.
  const files = new Set(
    [...page.matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, file = '']) => file),
  );
  return [...files].reduce((sum, file) => sum + size(file), 0);
}

export function checkBudget(folder: string): string[] {
  const size = measureFirstLoad(folder);
  console.log(`First load: ${(size / 1000).toFixed(1)} kB of ${budget / 1000} kB`);
  return size > budget
    ? [
        `The first load is over its budget. Load later what the sign-in screen does not need; ${statsOf(folder)} says what weighs.`,
      ]
    : [];
}
