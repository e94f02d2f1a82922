import { startSandbox } from '../sandbox/server.ts';
import { startBareBrowser } from './bare-browser.ts';

const runs = 7;
const slowdown = 4;

interface Figures {
  'compressed kB': number;
  'usable ms': number;
  'largest paint ms': number;
  'script ms': number;
  'heap MB': number;
}

/** Both run in the page. The first one answers when the first usable screen shows: one that has this control. */
const whenUsable = (control: string) => `new Promise((done) => {
  const look = () => {
    const isUsable = !document.querySelector('#app-loader') && document.querySelector('${control}');
    if (isUsable) done(performance.now());
    else setTimeout(look, 10);
  };
  look();
})`;
const whenAtRest = `new Promise((done) => setTimeout(done, 2000)).then(() => new Promise((done) => {
  const files = performance.getEntries().filter((entry) => 'transferSize' in entry);
  const bytes = files.reduce((sum, file) => sum + file.transferSize, 0);
  new PerformanceObserver((list) => done({ bytes, largestPaint: list.getEntries().at(-1)?.startTime ?? 0 }))
    .observe({ type: 'largest-contentful-paint', buffered: true });
}))`;

/** One visit with an empty cache. */
async function visit(url: string, control = 'input, a, button', token = ''): Promise<Figures> {
  const { call, close } = await startBareBrowser();
  const ask = async <Answer>(expression: string): Promise<Answer> => {
    const options = { expression, awaitPromise: true, returnByValue: true };
    return (await call<{ result: { value: Answer } }>('Runtime.evaluate', options)).result.value;
  };
  await call('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await call('Performance.enable');
  await call('Page.enable');
  const source = `localStorage['bearer_token'] = ${JSON.stringify(token)}`;
  if (token) await call('Page.addScriptToEvaluateOnNewDocument', { source });
  await call('Page.navigate', { url });
  const usable = await ask<number>(whenUsable(control));
  const { metrics } = await call<{ metrics: { name: string; value: number }[] }>('Performance.getMetrics');
  const metric = (name: string) => metrics.find((entry) => entry.name === name)?.value ?? 0;
  const { bytes, largestPaint } = await ask<{ bytes: number; largestPaint: number }>(whenAtRest);
  await close();
  return {
    'compressed kB': bytes / 1000,
    'usable ms': usable,
    'largest paint ms': largestPaint,
    'script ms': metric('ScriptDuration') * 1000,
    'heap MB': metric('JSHeapUsedSize') / 1_000_000,
  };
}

/** A backend that needs this long for each answer, as one at some distance does. */
const delay = 50;

async function slowDown(url: string): Promise<void> {
  const body = JSON.stringify({ path: '/storefrontapi/*', delay, times: Number.MAX_SAFE_INTEGER });
  const headers = { 'Content-Type': 'application/json' };
  await fetch(`${url}/_sandbox/answers`, { method: 'POST', headers, body });
}

async function signIn(url: string): Promise<string> {
  const body = new URLSearchParams({ grant_type: 'password', username: 'customer', password: 'Passw0rd!' });
  return (await fetch(`${url}/storefrontapi/kav/security/tokens`, { method: 'POST', body })).text();
}

const client = await startSandbox(0);
const empty = await startSandbox(0, { client: new URL('../dist-empty', import.meta.url).pathname });
const distant = await startSandbox(0);
const home = `http://localhost:${distant.port}`;
const token = await signIn(home);
await slowDown(home);
const results: Figures[] = [];
const signedIn: Figures[] = [];
const least: Figures[] = [];
// In turns, so that a busy machine slows all alike.
for (let run = 0; run < runs; run++) {
  results.push(await visit(`http://localhost:${client.port}/account/sign-in`));
  signedIn.push(await visit(`${home}/home`, 'kav-last-order button', token));
  least.push(await visit(`http://localhost:${empty.port}/`));
}
for (const { server } of [client, distant, empty]) server.close();

const median = (figures: Figures[], name: keyof Figures): number =>
  figures.map((entry) => entry[name]).sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;

const inColumn = (text: string, column: number): string => (column ? text.padStart(9) : text.padEnd(18));

console.log(
  `Medians of ${runs} first visits, processor slowed ${slowdown} times, ${delay} ms for each answer at home`,
);
console.log(['', 'home', 'sign-in', 'empty', 'ratio'].map(inColumn).join(''));
for (const name of Object.keys(results[0] ?? {}) as (keyof Figures)[]) {
  const [own, bare] = [median(results, name), median(least, name)];
  const figures = [median(signedIn, name), own, bare, own / bare].map((figure) => figure.toFixed(1));
  console.log([name, ...figures].map(inColumn).join(''));
}
