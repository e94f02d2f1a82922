import { createHash } from 'node:crypto';
import { globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import subsetFont from 'subset-font';

/** The Latin letters and signs of the countries' languages. Others, such as "Ł", come with the whole font. */
const latin = [
  ...charactersOf('U+0020-007E,U+00A0-00FF'),
  ...'ČčĎďĚěŇňŘřŠšŤťŮůŽžŐőŰűŒœŸ‘’‚“”„†•…‰‹›–—€₦™−\u2009\u202F',
];

/** The hyphen between the sizes of a product. No Latin font has it, and browsers would fetch all others to look for it. */
const ofSystem = '\u2010';

/** The weights and widths that the design uses (`themes/tokens.css`). Not every font has widths. */
const wght = { min: 400, max: 740 };
const wdth = { min: 100, max: 116 };

const fontFace = /@font-face\s*{[^}]*url\("?([^")]+\.woff2)"?\)[^}]*unicode-range:\s*([^;}]+)[^}]*}/g;

/**
 * Cuts the fonts of a build down to what is used, which is a third of them. What the small font lacks stays in the
 * whole one, which browsers fetch when such a letter appears.
 */
export async function shortenFonts(folder: string): Promise<void> {
  const [sheet = ''] = globSync(`${folder}/styles-*.css`);
  let styles = readFileSync(sheet, 'utf8');
  for (const [rule, address = '', range = ''] of styles.matchAll(fontFace)) {
    const font = `${folder}/${address}`;
    const characters = charactersOf(range).filter((character) => character !== ofSystem);
    const isUsed = (character: string) => !address.includes('-latin-') || latin.includes(character);
    const others = characters.filter((character) => !isUsed(character));
    const content = await subsetFont(readFileSync(font), characters.filter(isUsed).join(''), {
      targetFormat: 'woff2',
      variationAxes: rule.includes('font-stretch') ? { wght, wdth } : { wght },
    });
    const small = withHash(address, content);
    writeFileSync(`${folder}/${small}`, content);
    if (!others.length) rmSync(font);
    const smallRule = rule.replace(address, small).replace(range, rangeOf(characters.filter(isUsed)));
    styles = styles.replace(rule, (others.length ? rule.replace(range, rangeOf(others)) : '') + smallRule);
  }
  rmSync(sheet);
  const renamed = withHash(sheet, styles);
  writeFileSync(renamed, styles);
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  writeFileSync(`${folder}/index.html`, page.replaceAll(basename(sheet), basename(renamed)));
}

/** Browsers keep files for good by the checksum in their names. */
const withHash = (file: string, content: string | Buffer): string =>
  file.replace(
    /-\w{8}(\.\w+)$/,
    `-${createHash('sha256').update(content).digest('hex').slice(0, 8).toUpperCase()}$1`,
  );

/** "U+0041-0043,U+20AC" → A, B, C, € */
function charactersOf(range: string): string[] {
  return range.split(',').flatMap((part) => {
    const [first = 0, last = first] = part
      .trim()
      .slice(2)
      .split('-')
      .map((code) => parseInt(code, 16));
    return Array.from({ length: last - first + 1 }, (_, index) => String.fromCodePoint(first + index));
  });
}

/** A, B, C, € → "U+41-43,U+20AC" */
function rangeOf(characters: string[]): string {
  const codes = characters.map((character) => character.codePointAt(0) ?? 0);
  const hex = (code: number) => code.toString(16).toUpperCase();
  const firsts = codes.filter((code) => !codes.includes(code - 1));
  const lasts = codes.filter((code) => !codes.includes(code + 1));
  return firsts
    .map((first, index) => [first, lasts[index] ?? first])
    .map(([first = 0, last = 0]) => `U+${hex(first)}${last > first ? `-${hex(last)}` : ''}`)
    .join(',');
}
