import { readFileSync, writeFileSync } from 'node:fs';
import { filesOfFirstScreen, fileWith } from './budget.ts';

/** The first screen also waits for how its language writes dates. All languages need these. */
const dateFormats = [
  'src/app/core/language/date-locales.ts',
  'node_modules/date-fns/locale/_lib/buildLocalizeFn.js',
];

/** Lets the page ask at once for what the sign-in screen would ask for bit by bit. */
export function addEarlyRequests(folder: string): void {
  const file = `${folder}/index.html`;
  const page = readFileSync(file, 'utf8');
  const files = [...filesOfFirstScreen(folder), ...dateFormats.map((source) => fileWith(source, folder))];
  const scripts = files.filter((name) => name.endsWith('.js') && !page.includes(name));
  const links = [
    '<link rel="preload" as="fetch" crossorigin href="/storefrontapi/kav/settings">',
    ...scripts.map((name) => `<link rel="modulepreload" href="${name}">`),
  ];
  writeFileSync(file, page.replace('</head>', `${links.join('')}</head>`));
}
