import type { Order } from '#app/api/orders/types';
import { CookieName } from '#app/core/config/cookie-name';
import { isAppOnline } from '#app/core/settings/app-mode';
import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { GatewayServer } from '../../../testing/cart-walk/gateway-server';
import { Tab } from '../../../testing/cart-walk/tab';
import { wait, walkAll, walkTimeout } from '../../../testing/cart-walk/walks';
import { OrderNews } from '../order-record/order-news';

const walks = 40;
const steps = 25;
/** Both distributors sell them. */
const products = ['p-1', 'p-2', 'p-3', 'p-4'];

/**
 * A customer of two distributors orders with and without the network, which he leaves and comes back to at any moment,
 * also while an order, a change or a look for a lost order is on its way: all that he has put into either cart is ordered
 * once from its distributor, or still there.
 */
describe('random walk between two distributors and the network', () => {
  simulateBrowser();

  async function walk(seed: number): Promise<number> {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    for (const name of Object.values(CookieName)) document.cookie = `${name}=; path=/; max-age=0`;
    /** The customer takes back what he is told of. */
    const tooMany = new Set<string>();
    const note = (orders: readonly Order[]) => orders.forEach(({ number }) => tooMany.add(number));
    vi.spyOn(OrderNews.prototype, 'tellLate').mockImplementation(note);
    vi.spyOn(OrderNews.prototype, 'tellTwins').mockImplementation((_, twins) => note(twins));
    const random = randomFrom(seed);
    const server = new GatewayServer(random, 55_000);
    const placedBefore = server.state.orders.length;
    const depots = server.state.fulfillmentCenters.slice(0, 2);
    const added = new Map([['p-1 of store-1', 48]]);
    let tab = await Tab.open(server);

    const add = () => {
      if (isAppOnline() && !tab.knowsCart) return;
      const productId = products[Math.floor(random() * products.length)] ?? '';
      const quantity = 1 + Math.floor(random() * 99);
      const name = `${productId} of ${tab.storeId}`;
      added.set(name, (added.get(name) ?? 0) + quantity);
      const sum = tab.shows(productId) + quantity;
      if (isAppOnline()) tab.change(productId, sum);
      else tab.changeOffline(productId, sum);
    };
    const reload = async () => {
      tab.close();
      tab = await Tab.open(server);
    };
    const chooseDepot = async () => {
      const next = depots.find(({ storeId }) => storeId !== tab.storeId);
      if (!next) return;
      let isDone = false;
      void tab.chooseDepot(next).then(() => (isDone = true));
      while (!isDone) {
        await wait(1000);
        tab.answerQuestions();
      }
    };

    for (let step = 0; step < steps; step++) {
      const chance = random();
      if (chance < 0.4) add();
      else if (chance < 0.6) {
        if (isAppOnline()) tab.order();
        else tab.keepOrder();
      } else if (chance < 0.7) await reload();
      else if (chance < 0.85) await chooseDepot();
      else if (!isAppOnline()) tab.goOnline();
      // The switch waits for the answer to an order.
      else if (!tab.isOrdering) tab.goOffline();
      await wait(random() * 5000);
    }
    if (!isAppOnline()) tab.goOnline();
    server.isCalm = true;
    await wait(3 * 60_000);
    // What was chosen for a cart without the network comes into it when it is opened.
    for (let visit = 0; visit < 2; visit++) {
      await chooseDepot();
      await wait(60_000);
    }

    const placed = server.state.orders.slice(0, server.state.orders.length - placedBefore);
    const kept = new Map<string, number>();
    const keep = (productId: string, storeId: string | undefined, quantity: number) => {
      const name = `${productId} of ${storeId}`;
      kept.set(name, (kept.get(name) ?? 0) + quantity);
    };
    for (const order of placed.filter(({ number }) => !tooMany.has(number))) {
      for (const item of order.items) if (!item.isGift) keep(item.productId, order.storeId, item.quantity);
    }
    for (const { storeId } of depots) {
      const inCart = Object.entries(server.quantities('out-1', storeId));
      for (const [productId, quantity] of inCart) keep(productId, storeId, quantity);
    }
    const wrong = [...new Set([...kept.keys(), ...added.keys()])]
      .filter((name) => kept.get(name) !== added.get(name))
      .map((name) => `${kept.get(name) ?? 0} ${name}, not ${added.get(name) ?? 0}`);
    expect(wrong, `ordered and in the baskets: ${wrong.join('; ')}`).toEqual([]);
    return placed.length;
  }

  it('orders everything once from its own distributor', { timeout: walkTimeout }, async () => {
    let placed = 0;
    const walked = await walkAll(walks, async (seed) => {
      placed += await walk(seed);
    });
    expect(placed).toBeGreaterThan(walked / 2);
  });
});
