/*
 * Measures the processor time that presses of a button cost while a page holds many items, as a
 * multiple of the same presses among few. Each entry of the table names a page, a button and a way
 * to fill the sandbox. For each figure a sandbox and a browser are started, the data filled in,
 * the page opened signed in, and the button pressed several times. The ratios of several runs then
 * shrink to their median. Signing in, the median and the wait for a usable screen are shared with
 * bench.ts.
 */
import type { Product } from '#app/api/catalog/types';
import type { Outlet } from '#app/api/security/types';
import { startSandbox } from '../sandbox/server.ts';
import { startBareBrowser } from './bare-browser.ts';

const runs = 3;
/**
 * Both sides of a ratio add up this many presses, so the number steadies the figure without
 * scaling it.
 */
const pressesInRun = 4;
/**
 * The heading that bench.ts prints spells this number out, so the two must change together.
 */
const few = 20;

type Control = <Reply>(call: string, body?: unknown) => Promise<Reply>;

interface Press {
  name: string;
  page: string;
  button: string;
  many: number;
  /** Has the stand-in offer so many. */
  fill: (control: Control, count: number) => Promise<unknown>;
}

const copies = <Item>(count: number, copy: (index: number) => Item): Item[] =>
  Array.from({ length: count }, (_, index) => copy(index));

const presses: Press[] = [
  {
    name: '"+" among 300 listed products',
    page: '/brands/all',
    button: 'kav-product kav-quantity-input button:last-of-type',
    many: 300,
    async fill(control, count) {
      const { products } = await control<{ products: Record<string, Product> }>('GET state');
      const product = products['p-1'];
      // The product p-1 is the model, so the sandbox must hold it. A count of 300 gives more-0 to
      // more-299, each keyed by its own id.
      const more = copies(count, (index) => [`more-${index}`, { ...product, id: `more-${index}` }]);
      await control('PATCH state', { products: Object.fromEntries(more) as object });
      // The page size grows with the count, so that one page can list all the copies.
      await control('PATCH store-settings', { productsPerPage: count });
    },
  },
  {
    name: 'opening 2,000 outlets',
    page: '/home',
    button: 'kav-outlet-selector button',
    many: 2000,
    fill: (control, count) => {
      const outlets = copies(count, (index): Partial<Outlet> => ({
        id: `out-${index + 1}`,
        name: `Bar ${index}`,
      }));
      return control('PATCH users/customer', { contact: { outlets } });
    },
  },
];

/** Runs in the page, and answers when the first usable screen shows: one that has this control. */
export const whenUsable = (control: string): string => `new Promise((done) => {
  const look = () => {
    const isUsable = !document.querySelector('#app-loader') && document.querySelector('${control}');
    if (isUsable) done(performance.now());
    else setTimeout(look, 10);
  };
  look();
})`;
const pause = 'new Promise((done) => setTimeout(done, 1000))';
/**
 * The selector lands between single quotes, so it may hold none itself. A frame callback runs
 * before its frame is laid out and painted; the timer set inside it lets that work count too.
 */
const pressOf = (button: string): string => `new Promise((done) => {
  document.querySelector('${button}').click();
  requestAnimationFrame(() => setTimeout(done));
})`;

export async function signIn(url: string): Promise<string> {
  const body = new URLSearchParams({ grant_type: 'password', username: 'customer', password: 'Passw0rd!' });
  return (await fetch(`${url}/storefrontapi/kav/security/tokens`, { method: 'POST', body })).text();
}

/**
 * Sorts a copy, so the caller's order stays. An even count takes the upper of the middle two, as 3
 * from 1, 2, 3, 4; an empty list gives 0.
 */
export const median = (figures: number[]): number =>
  figures.toSorted((a, b) => a - b)[Math.floor(figures.length / 2)] ?? 0;

async function costOf({ button, fill, page }: Press, count: number): Promise<number> {
  const { port, server } = await startSandbox(0);
  const url = `http://localhost:${port}`;
  const control: Control = async (call, body) => {
    const [method, path] = call.split(' ');
    const headers = { 'Content-Type': 'application/json' };
    const request = { method, headers, body: body && JSON.stringify(body) } as RequestInit;
    return (await fetch(`${url}/_sandbox/${path}`, request)).json() as Promise<never>;
  };
  // The data must stand before the page opens, so that it loads with the full count.
  await fill(control, count);
  const { ask, close, measure, open } = await startBareBrowser();
  await open(url + page, await signIn(url));
  await ask(whenUsable(button));
  const costs: number[] = [];
  for (let press = 0; press < pressesInRun; press++) {
    // Work left over from loading or from the last press can end here, outside the two readings.
    await ask(pause);
    const before = await measure();
    await ask(pressOf(button));
    const after = await measure();
    costs.push(after('TaskDuration') - before('TaskDuration'));
  }
  await close();
  server.close();
  return costs.reduce((sum, cost) => sum + cost, 0);
}

/** What a press costs among many, as a multiple of the same among few: a busy machine slows both. */
export async function pressRatios(): Promise<[name: string, ratio: number][]> {
  const ratios: [string, number][] = [];
  for (const press of presses) {
    const found: number[] = [];
    for (let run = 0; run < runs; run++)
      found.push((await costOf(press, press.many)) / (await costOf(press, few)));
    ratios.push([press.name, median(found)]);
  }
  return ratios;
}
