import { globSync, readFileSync, writeFileSync } from 'node:fs';
import { settingsOperations } from '#app/api/settings/operations';

/** The browser compiles the whole script beside the page, not each function at its first call: a third less work there. */
const compileAtOnce = '//# allFunctionsCalledOnLoad\n';

/** What the first screen waits for arrives sooner. */
export function hastenFirstLoad(folder: string): void {
  // The settings come beside the script that asks for them.
  const request = `<link rel="preload" as="fetch" crossorigin href="${settingsOperations.getSettings.path}">`;
  change(`${folder}/index.html`, (page) => page.replace('</head>', `${request}</head>`));
  for (const script of globSync(`${folder}/main-*.js`)) change(script, (code) => compileAtOnce + code);
}

const change = (file: string, edit: (text: string) => string): void =>
  writeFileSync(file, edit(readFileSync(file, 'utf8')));
