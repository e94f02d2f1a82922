import { readFileSync, writeFileSync } from 'node:fs';

const line = '-'.repeat(80);

/** Packages that no script imports, but whose work is in the build: the icons, and the spreadsheet reader's parser. */
const copied = ['lucide-static', 'saxen'];

/** The whole text of a licence, from any package that brings its own. */
const permission = /Permission is hereby granted, free of charge[^]*?SOFTWARE\.\n/;

const readPackage = (name: string, file: string): string =>
  readFileSync(new URL(`../node_modules/${name}/${file}`, import.meta.url), 'utf8');

/** The bundler lists what it has bundled. Some packages bring no text of their licence, though it asks for one. */
export function completeLicences(folder: string): string[] {
  const file = `${folder}/3rdpartylicenses.txt`;
  const list = readFileSync(file, 'utf8');
  const problems: string[] = [];
  const entries = list.split(line).map((entry) => {
    const [, name = '', licence = ''] = /^\nPackage: (\S+)\nLicense: "(.+)"\s*$/.exec(entry) ?? [];
    if (!name) return entry;
    const { author } = JSON.parse(readPackage(name, 'package.json')) as { author?: string };
    const text = permission.exec(list)?.[0];
    if (licence !== 'MIT' || !author || !text) problems.push(`${name} has no text of its licence.`);
    return `\nPackage: ${name}\nLicense: "${licence}"\n\nCopyright (c) ${author}\n\n${text}\n`;
  });
  const others = copied.map((name) => `\nPackage: ${name}\n\n${readPackage(name, 'LICENSE')}\n`);
  writeFileSync(file, [...entries.slice(0, -1), ...others, entries.at(-1)].join(line));
  return problems;
}
