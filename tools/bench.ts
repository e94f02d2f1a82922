import { chromium } from '@playwright/test';
import { startSandbox } from '../sandbox/server.ts';
import { findBrowser } from './browser.ts';

const runs = 7;
const slowdown = 4;

interface Figures {
  'compressed kB': number;
  'usable ms': number;
  'largest paint ms': number;
  'script ms': number;
  'heap MB': number;
}

/** One visit with an empty cache, up to the first usable screen: one that has this control. */
async function visit(url: string, control = 'input, a, button', token = ''): Promise<Figures> {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  if (token) await page.addInitScript((value) => (localStorage['bearer_token'] = value), token);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await session.send('Performance.enable');
  await session.send('Network.enable');
  let bytes = 0;
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
  await page.goto(url);
  await page.locator('#app-loader').waitFor({ state: 'detached' });
  await page.locator(control).first().waitFor();
  const usable = await page.evaluate(() => performance.now());
  const largestPaint = await page.evaluate(
    () =>
      new Promise<number>((resolve) =>
        new PerformanceObserver((list) => resolve(list.getEntries().at(-1)?.startTime ?? 0)).observe({
          type: 'largest-contentful-paint',
          buffered: true,
        }),
      ),
  );
  const { metrics } = await session.send('Performance.getMetrics');
  const metric = (name: string) => metrics.find((entry) => entry.name === name)?.value ?? 0;
  await browser.close();
  return {
    'compressed kB': bytes / 1000,
    'usable ms': usable,
    'largest paint ms': largestPaint,
    'script ms': metric('ScriptDuration') * 1000,
    'heap MB': metric('JSHeapUsedSize') / 1_000_000,
  };
}

async function signIn(url: string): Promise<string> {
  const body = new URLSearchParams({ grant_type: 'password', username: 'customer', password: 'Passw0rd!' });
  return (await fetch(`${url}/storefrontapi/kav/security/tokens`, { method: 'POST', body })).text();
}

const client = await startSandbox(0);
const empty = await startSandbox(0, { client: new URL('../dist-empty', import.meta.url).pathname });
const address = `http://localhost:${client.port}`;
const token = await signIn(address);
const results: Figures[] = [];
const home: Figures[] = [];
const least: Figures[] = [];
// In turns, so that a busy machine slows all alike.
for (let run = 0; run < runs; run++) {
  results.push(await visit(`${address}/account/sign-in`));
  home.push(await visit(`${address}/home`, 'kav-last-order button', token));
  least.push(await visit(`http://localhost:${empty.port}/`));
}
client.server.close();
empty.server.close();

const median = (figures: Figures[], name: keyof Figures): number =>
  figures.map((entry) => entry[name]).sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;

const inColumn = (text: string, column: number): string => (column ? text.padStart(9) : text.padEnd(18));

console.log(`Medians of ${runs} first visits, processor slowed ${slowdown} times`);
console.log(['', 'home', 'sign-in', 'empty', 'ratio'].map(inColumn).join(''));
for (const name of Object.keys(results[0] ?? {}) as (keyof Figures)[]) {
  const [own, bare] = [median(results, name), median(least, name)];
  const figures = [median(home, name), own, bare, own / bare].map((figure) => figure.toFixed(1));
  console.log([name, ...figures].map(inColumn).join(''));
}
