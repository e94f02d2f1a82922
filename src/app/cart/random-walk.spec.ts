import { randomFrom, simulateBrowser } from '../../testing/cart-walk/environment';
import { ShakyServer } from '../../testing/cart-walk/shaky-server';
import { Tab } from '../../testing/cart-walk/tab';
import { wait, walkAll } from '../../testing/cart-walk/walks';

const walks = 100;
const steps = 25;
const products = ['p-1', 'p-2', 'p-3', 'p-4'];
/** Nobody else changes it, so that what a colleague wants is clear. */
const colleaguesProduct = 'p-5';

type Quantities = Record<string, number>;
const sorted = (quantities: Quantities) =>
  Object.entries(quantities)
    .filter(([, quantity]) => quantity)
    .sort()
    .join(' ');

/**
 * Changes, bursts, failed, late and lost answers, reloads, a second tab, times without the network, other outlets:
 * in the end the server's carts are what the users meant.
 */
describe('random walk over the cart', () => {
  simulateBrowser();

  async function walk(seed: number, tabCount: number): Promise<void> {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    const random = randomFrom(seed);
    const server = new ShakyServer(random);
    const wanted: Record<string, Quantities> = {
      'out-1': { 'p-1': 48 },
      'out-2': {},
    };
    let outlet = 'out-1';
    let isOffline = false;
    const tabs: Tab[] = [];
    for (let index = 0; index < tabCount; index++) tabs.push(await Tab.open(server));
    const until = async (answer: Promise<boolean>): Promise<boolean> => {
      let isDone = false;
      void answer.then(() => (isDone = true));
      while (!isDone) {
        await wait(1000);
        for (const tab of tabs) tab.answerQuestions();
      }
      return answer;
    };

    const change = (tab: Tab) => {
      const productId = products[Math.floor(random() * products.length)] ?? '';
      const quantity = random() < 0.25 ? 0 : 1 + Math.floor(random() * 99);
      wanted[outlet] = { ...wanted[outlet], [productId]: quantity };
      if (isOffline) tab.changeOffline(productId, quantity);
      else tab.change(productId, quantity);
    };
    const reload = async (index: number) => {
      tabs[index]?.close();
      tabs[index] = await Tab.open(server);
    };
    const letColleagueChange = () => {
      const quantity = 1 + Math.floor(random() * 99);
      server.changeByColleague(outlet, colleaguesProduct, quantity);
      wanted[outlet] = { ...wanted[outlet], [colleaguesProduct]: quantity };
    };
    const goWithoutNetwork = async (tab: Tab) => {
      isOffline = !isOffline;
      if (!isOffline) return tab.goOnline();
      tab.goOffline();
      // What was on its way has arrived by then.
      await wait(3000);
      letColleagueChange();
    };
    const switchOutlet = async (tab: Tab) => {
      const next = outlet === 'out-1' ? 'out-2' : 'out-1';
      if (await until(tab.switchOutlet(next))) outlet = next;
    };
    const signOut = async (tab: Tab) => {
      if (await until(tab.mayLeave()))
        expect(sorted(server.quantities(outlet))).toBe(sorted(wanted[outlet] ?? {}));
    };

    for (let step = 0; step < steps; step++) {
      const index = Math.floor(random() * tabs.length);
      const tab = tabs[index];
      if (!tab) break;
      const chance = random();
      if (chance < 0.6) change(tab);
      else if (chance < 0.7 && server.isQuiet) letColleagueChange();
      else if (chance < 0.8) await reload(index);
      else if (tabCount === 1 && chance < 0.88) await goWithoutNetwork(tab);
      else if (tabCount === 1 && !isOffline && chance < 0.94) await switchOutlet(tab);
      else if (!isOffline) await signOut(tab);
      await wait(random() * 900);
    }
    if (isOffline) tabs[0]?.goOnline();
    server.isCalm = true;
    await wait(120_000);
    tabs[0]?.readCart();
    await wait(1000);
    for (const id of Object.keys(wanted)) {
      expect(sorted(server.quantities(id)), `server's cart of ${id}`).toBe(sorted(wanted[id] ?? {}));
    }
    expect(sorted(tabs[0]?.quantities ?? {}), 'cart on the screen').toBe(sorted(wanted[outlet] ?? {}));
  }

  it.each([1, 2])(`ends as the users meant it, with %i open tabs`, { timeout: 60_000 }, async (tabCount) => {
    await walkAll(walks, (seed) => walk(seed, tabCount));
  });
});
