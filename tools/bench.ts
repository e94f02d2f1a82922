/*
 * Prints two tables: what first visits to the home, sign-in and empty pages cost, and how presses
 * slow down among many items. Two sandboxes with the same delay serve the real client and an empty
 * one. Each visit starts its own browser, and the medians over all runs make up the first table.
 * The sandboxes close before the presses are measured, since those start their own.
 */
import { startSandbox } from '../sandbox/server.ts';
import { slowdown, startBareBrowser } from './bare-browser.ts';
import { median, pressRatios, signIn, whenUsable } from './bench-presses.ts';

const runs = 7;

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

/**
 * Two seconds let late files and paints arrive before they are counted. Only entries with a
 * transfer size are files; `buffered` also hands over paints from before the observer, and the
 * last of them is the largest.
 */
const whenAtRest = `new Promise((done) => setTimeout(done, 2000)).then(() => new Promise((done) => {
  const files = performance.getEntries().filter((entry) => 'transferSize' in entry);
  const bytes = files.reduce((sum, file) => sum + file.transferSize, 0);
  new PerformanceObserver((list) => done({ bytes, largestPaint: list.getEntries().at(-1)?.startTime ?? 0 }))
    .observe({ type: 'largest-contentful-paint', buffered: true });
}))`;

/** One visit with an empty cache. */
async function visit(url: string, control = 'input, a, button', token = ''): Promise<Figures> {
  const { ask, close, measure, open } = await startBareBrowser();
  await open(url, token);
  const usable = await ask<number>(whenUsable(control));
  // Read before the wait at rest, so that processor time, script time and heap cover only the way
  // to the usable screen.
  const metric = await measure();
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

const client = await startSandbox(0, { delay });
const empty = await startSandbox(0, { client: new URL('../dist-empty', import.meta.url).pathname, delay });
const url = `http://localhost:${client.port}`;
const token = await signIn(url);
/**
 * These are the visits to the sign-in page; `signedIn` holds those to the home page.
 */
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

/**
 * `map` passes the index as the column: the first, 0, is a name and fills up on the right, the
 * others are figures and line up on the right.
 */
const inColumn = (text: string, column: number): string => (column ? text.padStart(9) : text.padEnd(18));

console.log(
  `Medians of ${runs} first visits, processor slowed ${slowdown} times, ${delay} ms for each answer`,
);
console.log(['', 'home', 'sign-in', 'empty', 'ratio'].map(inColumn).join(''));
for (const name of Object.keys(results[0] ?? {}) as (keyof Figures)[]) {
  const medianOf = (figures: Figures[]) => median(figures.map((entry) => entry[name]));
  const [own, bare] = [medianOf(results), medianOf(least)];
  // The order must match the headings above. The ratio sets sign-in against empty, so 300 against
  // 120 shows 2.5; home has no part in it.
  const figures = [medianOf(signedIn), own, bare, own / bare].map((figure) => figure.toFixed(1));
  console.log([name, ...figures].map(inColumn).join(''));
}

console.log('\nProcessor time from a press to its frame, as a multiple of the same press with 20 of them');
for (const [name, ratio] of await pressRatios()) console.log(`${name}: ${ratio.toFixed(1)}`);
