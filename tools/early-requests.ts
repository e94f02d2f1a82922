import { readFileSync, writeFileSync } from 'node:fs';
import { filesOfFirstScreen } from './budget.ts';

/** Lets the page ask at once for what the sign-in screen would ask for bit by bit. */
export function addEarlyRequests(folder: string): void {
  const file = `${folder}/index.html`;
  const page = readFileSync(file, 'utf8');
  const scripts = filesOfFirstScreen(folder).filter((name) => name.endsWith('.js') && !page.includes(name));
  const links = [
    '<link rel="preload" as="fetch" crossorigin href="/storefrontapi/kav/settings">',
    ...scripts.map((name) => `<link rel="modulepreload" href="${name}">`),
  ];
  writeFileSync(file, page.replace('</head>', `${links.join('')}</head>`));
}
