import { FeatureName } from '#app/core/config/feature-name';
import { keptAtSignOut } from '#app/core/config/storage-key';
import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { GatewayServer } from '../../../testing/cart-walk/gateway-server';
import { Tab } from '../../../testing/cart-walk/tab';
import { wait, walkAll, walkTimeout } from '../../../testing/cart-walk/walks';
import { OrderNews } from '../order-record/order-news';
import type { CartChangesBuffer } from '../store/state';

const walks = 40;
const steps = 25;
/** Lines of two depots, where one cart holds both. */
const split = ['p-1', 'p-2', 'p-1 of store-2', 'p-4 of store-2'];

type Quantities = Record<string, number>;
const sorted = (quantities: Quantities) =>
  Object.entries(quantities)
    .filter(([, quantity]) => quantity)
    .sort()
    .join(' ');

/**
 * Orders placed without the network, between changes, by one of two tabs, while a colleague adds to the same lines,
 * prices rise and answers fail: each is placed once, at a price that its customer has read, and leaves of the server's
 * cart what others have put into it.
 */
describe('random walk over orders without the network', () => {
  simulateBrowser();

  async function walk(seed: number, products: readonly string[]): Promise<number> {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    const chooseDepot = () =>
      localStorage.setItem('fulfillment_center', '{"id":"ffc-1","storeId":"store-1"}');
    chooseDepot();
    const random = randomFrom(seed);
    // A later one would be sent again, which the customer hears of.
    const server = new GatewayServer(random, 55_000);
    server.state.settings.features.push({ name: FeatureName.UsePackagesWithCartsAndOrders, isActive: true });
    if (products === split) server.splitBySupplier();
    const dearer: string[] = [];
    vi.spyOn(OrderNews.prototype, 'tellPrice').mockImplementation((orders, seenTotal) => {
      const total = orders.reduce((sum, order) => sum + order.total, 0);
      if (total > seenTotal) dearer.push(`${total}, not ${seenTotal}`);
    });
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
        [...processing, ...pending].map((change) => [server.nameOf(change), change.quantity]),
      );
    };

    /** What the server's cart holds once all has arrived. */
    const served: Quantities = { 'p-1': 48 };
    /** The cart on this device, what it began with, and what was changed in it since then. */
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
      const added = 1000 + Math.floor(random() * 9000);
      server.raiseByColleague(productId, added);
      served[productId] = (served[productId] ?? 0) + added;
      raised.add(productId);
    };
    const leaveNetwork = async (tab: Tab) => {
      // What the other tab has just taken out would be ordered here, and wait for the customer.
      const isOld = () => products.some((productId) => tab.shows(productId) && !served[productId]);
      while (!tab.knowsCart || isOld() || Object.keys(unsent()).some((productId) => raised.has(productId)))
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
      const { listed } = tab;
      if (!basket || !tab.keepOrder()) return;
      for (const name of listed) {
        ordered[name] = (ordered[name] ?? 0) + (basket[name] ?? 0);
        served[name] = Math.max(0, (served[name] ?? 0) - (brought[name] ?? 0));
        for (const quantities of [basket, brought, changed]) delete quantities[name];
        // What is put in now is new here and there.
        if (!served[name]) raised.delete(name);
      }
    };
    const raisePrice = () => {
      const { products: offered } = server.state;
      const { 'p-1': product } = offered;
      // An order that is on its way already goes at the old price.
      const isAnyLeaving = localStorage.getItem('offline_order_queue')?.includes('"departure"');
      if (!product || isAnyLeaving || !server.isQuiet) return;
      offered['p-1'] = { ...product, salePrice: product.salePrice + 1000 };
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
      chooseDepot();
      tabs.splice(0, 2, await Tab.open(server), await Tab.open(server));
    };

    for (let step = 0; step < steps; step++) {
      const index = Math.floor(random() * tabs.length);
      const tab = tabs[index] as Tab;
      const chance = random();
      if (chance < 0.35) change(tab);
      else if (chance < 0.4) tab.tick(pick());
      else if (chance < 0.55) order(tab);
      else if (chance < 0.7 && basket && server.isQuiet) letColleagueAdd();
      else if (chance < 0.8) await open(index);
      else if (chance < 0.95) {
        if (basket) comeBack(tab);
        else await leaveNetwork(tab);
      } else if (!basket && !Object.keys(unsent()).length) await signOut();
      if (basket && random() < 0.1) raisePrice();
      tabs[0]?.acceptPrices();
      // Whoever goes on in the other tab has left this one.
      window.dispatchEvent(new Event('blur'));
      await wait(random() * 5000);
    }
    if (basket) comeBack(tabs[0] as Tab);
    server.isCalm = true;
    for (let minute = 0; minute < 5; minute++) {
      await wait(60_000);
      tabs[0]?.acceptPrices();
    }
    const placed = server.state.orders.slice(0, server.state.orders.length - placedBefore);
    const arrived: Quantities = {};
    for (const item of placed.flatMap(({ items }) => items)) {
      const name = server.nameOf(item);
      if (!item.isGift) arrived[name] = (arrived[name] ?? 0) + item.quantity;
    }
    expect(sorted(arrived), 'ordered').toBe(sorted(ordered));
    expect(sorted(server.quantities('out-1')), 'left in the cart').toBe(sorted(served));
    expect(dearer, 'cost more than its customer had read').toEqual([]);
    return placed.length;
  }

  it.each([
    ['one depot', ['p-1', 'p-2', 'p-3', 'p-4']],
    ['two depots', split],
  ])(
    'orders everything once from %s and takes nothing from others',
    { timeout: walkTimeout },
    async (_, products) => {
      let placed = 0;
      const walked = await walkAll(walks, async (seed) => {
        placed += await walk(seed, products);
      });
      // The few walks of a busy machine may order less than the others.
      expect(placed).toBeGreaterThan(walked / 2 - 3);
    },
  );
});
