import { startSandbox } from '../sandbox/server.ts';
import { startBareBrowser } from './bare-browser.ts';

const runs = 7;
const slowdown = 4;

/** Every answer takes as long as from a server at some distance. */
const delay = 50;

/** What else runs on the machine changes the moments, but not the processor time and what the scripts take of it. */
interface Figures {
  'compressed kB': number;
  'usable ms': number;
  'largest paint ms': number;
  'processor ms': number;
  'script ms': number;
  'heap MB': number;
}

/** Runs in the page, and answers when the first usable screen shows: one that has this control. */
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
  await call('Performance.enable', { timeDomain: 'threadTicks' });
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
    'processor ms': metric('TaskDuration') * 1000,
    'script ms': metric('ScriptDuration') * 1000,
    'heap MB': metric('JSHeapUsedSize') / 1_000_000,
  };
}

async function signIn(url: string): Promise<string> {
  const body = new URLSearchParams({ grant_type: 'password', username: 'customer', password: 'Passw0rd!' });
  return (await fetch(`${url}/storefrontapi/kav/security/tokens`, { method: 'POST', body })).text();
}

const client = await startSandbox(0, { delay });
const empty = await startSandbox(0, { client: new URL('../dist-empty', import.meta.url).pathname, delay });
const url = `http://localhost:${client.port}`;
const token = await signIn(url);
const results: Figures[] = [];
const signedIn: Figures[] = [];
const least: Figures[] = [];
// In turns, so that a busy machine slows all alike.
for (let run = 0; run < runs; run++) {
  results.push(await visit(`${url}/account/sign-in`));
  signedIn.push(await visit(`${url}/home`, 'kav-last-order button', token));
  least.push(await visit(`http://localhost:${empty.port}/`));
}
for (const { server } of [client, empty]) server.close();

const median = (figures: Figures[], name: keyof Figures): number =>
  figures.map((entry) => entry[name]).sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;

const inColumn = (text: string, column: number): string => (column ? text.padStart(9) : text.padEnd(18));

console.log(
  `Medians of ${runs} first visits, processor slowed ${slowdown} times, ${delay} ms for each answer`,
);
console.log(['', 'home', 'sign-in', 'empty', 'ratio'].map(inColumn).join(''));
for (const name of Object.keys(results[0] ?? {}) as (keyof Figures)[]) {
  const [own, bare] = [median(results, name), median(least, name)];
  const figures = [median(signedIn, name), own, bare, own / bare].map((figure) => figure.toFixed(1));
  console.log([name, ...figures].map(inColumn).join(''));
}
