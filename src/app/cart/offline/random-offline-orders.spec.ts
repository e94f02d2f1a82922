import { keptAtSignOut } from '#app/core/config/storage-key';
import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { GatewayServer } from '../../../testing/cart-walk/gateway-server';
import { Tab } from '../../../testing/cart-walk/tab';
import { wait, walkAll, walkTimeout } from '../../../testing/cart-walk/walks';
import type { CartChangesBuffer } from '../store/state';

const walks = 40;
const steps = 25;
const products = ['p-1', 'p-2', 'p-3', 'p-4'];

type Quantities = Record<string, number>;
const sorted = (quantities: Quantities) =>
  Object.entries(quantities)
    .filter(([, quantity]) => quantity)
    .sort()
    .join(' ');

/**
 * Orders placed without the network, between changes, by one of two tabs, while a colleague adds to the same lines and
 * answers fail: each is placed once, and leaves of the server's cart what others have put into it.
 */
describe('random walk over orders without the network', () => {
  simulateBrowser();

  async function walk(seed: number): Promise<number> {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    const random = randomFrom(seed);
    // A later one would be sent again, which the customer hears of.
    const server = new GatewayServer(random, 55_000);
    const placedBefore = server.state.orders.length;
    const pick = () => products[Math.floor(random() * products.length)] ?? '';
    const tabs = [await Tab.open(server), await Tab.open(server)];
    const open = async (index: number) => {
      tabs[index]?.close();
      tabs[index] = await Tab.open(server);
    };
    const unsent = (): Quantities => {
      const { pending = [], processing = [] } = JSON.parse(
        localStorage.getItem('products_buffer') ?? '{}',
      ) as Partial<CartChangesBuffer>;
      return Object.fromEntries(
        [...processing, ...pending].map(({ productId, quantity }) => [productId, quantity]),
      );
    };

    /** What the server's cart holds once all has arrived. */
    const served: Quantities = { 'p-1': 48 };
    /** The basket on this device, what it began with, and what was changed in it since then. */
    let basket: Quantities | null = null;
    let brought: Quantities = {};
    let changed: Quantities = {};
    /** Nobody knows whether they had arrived, and so whose crates such a line holds after a colleague's change. */
    let unsettled: Quantities = {};
    /** By the colleague, or unknown to the tab, since the network was left. Those quantities stand. */
    const raised = new Set<string>();
    const ordered: Quantities = {};

    const change = (tab: Tab) => {
      const productId = pick();
      const quantity = random() < 0.25 ? 0 : 1 + Math.floor(random() * 99);
      if (basket && quantity === (basket[productId] ?? 0)) return;
      // Others have changed it, and theirs would stand.
      if (!basket && !(tab.knowsCart && tab.shows(productId) === (served[productId] ?? 0))) return;
      if (!basket) {
        served[productId] = quantity;
        tab.change(productId, quantity);
      } else {
        basket[productId] = quantity;
        // What comes and goes here alone is none of the server's business.
        if (quantity || brought[productId]) changed[productId] = quantity;
        else delete changed[productId];
        tab.changeOffline(productId, quantity);
      }
    };
    const letColleagueAdd = () => {
      const productId = pick();
      if (productId in unsettled) return;
      // No sum of them is a quantity that the user has seen.
      const added = 1000 + Math.floor(random() * 9);
      server.raiseByColleague(productId, added);
      served[productId] = (served[productId] ?? 0) + added;
      raised.add(productId);
    };
    const leaveNetwork = async (tab: Tab) => {
      while (!tab.knowsCart || Object.keys(unsent()).some((productId) => raised.has(productId)))
        await wait(1000);
      raised.clear();
      unsettled = { ...unsettled, ...unsent() };
      // This tab may not have heard yet of the last change that the other one has sent.
      basket = { ...tab.chosen, ...unsent() };
      brought = { ...basket };
      for (const productId of products) {
        if ((basket[productId] ?? 0) !== (served[productId] ?? 0)) raised.add(productId);
      }
      tab.goOffline();
      changed = {};
    };
    const order = (tab: Tab) => {
      if (!basket || !tab.keepOrder()) return;
      for (const [productId, quantity] of Object.entries(basket)) {
        if (!quantity) continue;
        ordered[productId] = (ordered[productId] ?? 0) + quantity;
        served[productId] = Math.max(0, (served[productId] ?? 0) - (brought[productId] ?? 0));
        delete brought[productId];
        delete changed[productId];
      }
      basket = {};
    };
    const comeBack = (tab: Tab) => {
      for (const [productId, quantity] of Object.entries(changed)) {
        if (!raised.has(productId)) served[productId] = quantity;
      }
      basket = null;
      tab.goOnline();
    };
    const signOut = async () => {
      tabs.forEach((tab) => tab.close());
      for (const key of Object.keys(localStorage)) {
        if (!keptAtSignOut.some((kept) => kept === key)) localStorage.removeItem(key);
      }
      tabs.splice(0, 2, await Tab.open(server), await Tab.open(server));
    };

    for (let step = 0; step < steps; step++) {
      const index = Math.floor(random() * tabs.length);
      const tab = tabs[index] as Tab;
      const chance = random();
      if (chance < 0.4) change(tab);
      else if (chance < 0.55) order(tab);
      else if (chance < 0.7 && basket && server.isQuiet) letColleagueAdd();
      else if (chance < 0.8) await open(index);
      else if (chance < 0.95) {
        if (basket) comeBack(tab);
        else await leaveNetwork(tab);
      } else if (!basket && !Object.keys(unsent()).length) await signOut();
      // Whoever goes on in the other tab has left this one.
      window.dispatchEvent(new Event('blur'));
      await wait(random() * 5000);
    }
    if (basket) comeBack(tabs[0] as Tab);
    server.isCalm = true;
    await wait(300_000);
    const placed = server.state.orders.slice(0, server.state.orders.length - placedBefore);
    const arrived: Quantities = {};
    for (const { isGift, productId, quantity } of placed.flatMap(({ items }) => items)) {
      if (!isGift) arrived[productId] = (arrived[productId] ?? 0) + quantity;
    }
    expect(sorted(arrived), 'ordered').toBe(sorted(ordered));
    expect(sorted(server.quantities('out-1')), 'left in the cart').toBe(sorted(served));
    return placed.length;
  }

  it('orders everything once and takes nothing from others', { timeout: walkTimeout }, async () => {
    let placed = 0;
    const walked = await walkAll(walks, async (seed) => {
      placed += await walk(seed);
    });
    expect(placed).toBeGreaterThan(walked / 2);
  });
});
