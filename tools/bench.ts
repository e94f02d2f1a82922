import { chromium } from '@playwright/test';
import { startSandbox } from '../sandbox/server.ts';
import { findBrowser } from './browser.ts';

const runs = 7;
const slowdown = 4;

interface Figures {
  'compressed kB': number;
  'largest paint ms': number;
  'script ms': number;
  'heap MB': number;
}

/** One visit with an empty cache, up to the first usable screen. */
async function visit(url: string): Promise<Figures> {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await session.send('Performance.enable');
  await session.send('Network.enable');
  let bytes = 0;
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
  await page.goto(url);
  await page.locator('#app-loader').waitFor({ state: 'detached' });
  await page.locator('input, a, button').first().waitFor();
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
    'largest paint ms': largestPaint,
    'script ms': metric('ScriptDuration') * 1000,
    'heap MB': metric('JSHeapUsedSize') / 1_000_000,
  };
}

const client = await startSandbox(0);
const empty = await startSandbox(0, { client: new URL('../dist-empty', import.meta.url).pathname });
const results: Figures[] = [];
const least: Figures[] = [];
// In turns, so that a busy machine slows both alike.
for (let run = 0; run < runs; run++) {
  results.push(await visit(`http://localhost:${client.port}/account/sign-in`));
  least.push(await visit(`http://localhost:${empty.port}/`));
}
client.server.close();
empty.server.close();

const median = (figures: Figures[], name: keyof Figures): number =>
  figures.map((entry) => entry[name]).sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;

console.log(`Medians of ${runs} first visits, processor slowed ${slowdown} times`);
console.log(`${''.padEnd(18)}${'client'.padStart(8)}${'empty'.padStart(8)}   ratio`);
for (const name of Object.keys(results[0] ?? {}) as (keyof Figures)[]) {
  const [own, bare] = [median(results, name), median(least, name)];
  const figures = [own.toFixed(1), bare.toFixed(1), (own / bare).toFixed(1)];
  console.log(name.padEnd(18) + figures.map((figure) => figure.padStart(8)).join(''));
}
