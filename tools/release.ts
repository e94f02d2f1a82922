import { spawnSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { settingsOperations } from '#app/api/settings/operations';
import { loadFailureTexts } from '#app/core/load-failure/load-failure-texts';

const releaseMark = /<meta name="release" content="([^"]*)">/;

/** Tells releases apart, for support and operators: "CZ 2026-12-30 12:41 b85a1e31", in universal time. */
export function nameRelease(folder: string, country: string): void {
  const time = new Date().toISOString().slice(0, 16).replace('T', ' ');
  // A copy of the sources may have come without their history.
  const commit = spawnSync('git', ['rev-parse', '--short=8', 'HEAD'], { encoding: 'utf8' }).stdout?.trim();
  const name = [country, time, commit].filter(Boolean).join(' ');
  changePage(folder, '</head>', `<meta name="release" content="${name}"></head>`);
}

export const releaseIn = (folder: string): string | undefined =>
  releaseMark.exec(readFileSync(`${folder}/index.html`, 'utf8'))?.[1];

/** A client that does not start can ask nobody for its texts. */
export function explainFailedStart(folder: string): void {
  const content = { settings: settingsOperations.getSettings.path, texts: loadFailureTexts };
  changePage(folder, 'id="failed-start-texts">', `id="failed-start-texts">${JSON.stringify(content)}`);
}

function changePage(folder: string, part: string, replacement: string): void {
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  writeFileSync(
    `${folder}/index.html`,
    page.replace(part, () => replacement),
  );
}
