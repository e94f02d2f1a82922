import { chromium } from '@playwright/test';
import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const wholeBrowsers = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Browsers without a window take half the time, and lack what only a desktop has, as notifications. */
const shells = ['chromium-headless-shell', 'chrome-headless-shell'];

/**
 * The browser named in the setting CHROMIUM, else the first on the PATH, else the test runner's own. Where there
 * is none yet, it installs one.
 */
export function findBrowser(): string {
  const found = present([...shells, ...wholeBrowsers]) ?? installed();
  if (found) return found;
  console.error('No Chromium for the browser tests. Install one, or name it: CHROMIUM=/path npm test');
  process.exit(1);
}

/** A browser that can also do what needs a window, where there is one. */
export const findWholeBrowser = (): string | undefined => present(wholeBrowsers);

function present(names: string[]): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  const onPath = names.flatMap((name) => folders.map((folder) => join(folder, name)));
  return [process.env['CHROMIUM'], ...onPath, chromium.executablePath()].find(
    (path) => path && isExecutable(path),
  );
}

function installed(): string | undefined {
  console.log('Installing a browser for the tests …');
  const isRoot = process.getuid?.() === 0;
  // The runner's own needs libraries that only an administrator can add.
  const own = ['playwright', 'install', ...(isRoot ? ['--with-deps'] : []), 'chromium'];
  const debian = [
    ['apt-get', 'update', '-qq'],
    ['apt-get', 'install', '-y', '-qq', '--no-install-recommends', 'chromium', 'chromium-headless-shell'],
  ];
  if (!run(own) && isRoot) debian.every(run);
  return present([...shells, ...wholeBrowsers]);
}

/** Says only the first line of a failure: the runner tries its server several times and tells each at length. */
function run([command = '', ...options]: string[]): boolean {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  const { status, stderr } = spawnSync(command, options, { encoding: 'utf8', env });
  if (status !== 0) console.error(`${command}: ${stderr?.trim().split('\n')[0]}`);
  return status === 0;
}

function isExecutable(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
