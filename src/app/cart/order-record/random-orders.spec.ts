import type { Order } from '#app/api/orders/types';
import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { GatewayServer } from '../../../testing/cart-walk/gateway-server';
import { Tab } from '../../../testing/cart-walk/tab';
import { wait, walkAll, walkTimeout } from '../../../testing/cart-walk/walks';
import type { CartChangesBuffer } from '../store/state';
import { OrderNews } from './order-news';
import type { OrderRecord } from './order-record';

const walks = 40;
const steps = 20;
/** The last one is without alcohol. */
const products = ['p-1', 'p-2', 'p-3', 'p-5'];

interface Orders {
  records: readonly OrderRecord[];
  lost: readonly OrderRecord[];
}

const stored = <Value>(key: string) => JSON.parse(localStorage.getItem(key) ?? '{}') as Partial<Value>;

/**
 * Orders between changes, with failed, late and lost answers, gateways that give up before the server does, servers that
 * write one of two orders, two tabs that close, a colleague who fills and orders the same cart, another device that
 * works for another outlet, and days asleep: what was put into the cart is ordered once or still there, or the customer
 * has heard which order is one too many.
 */
describe('random walk over orders', () => {
  simulateBrowser();

  /** The customer takes back what he is told of. */
  const tooMany = new Set<string>();
  const note = (orders: readonly Order[]) => orders.forEach(({ number }) => tooMany.add(number));

  async function walk(seed: number): Promise<number> {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    tooMany.clear();
    vi.spyOn(OrderNews.prototype, 'tellLate').mockImplementation((late) => note(late));
    vi.spyOn(OrderNews.prototype, 'tellTwins').mockImplementation((orders, twins) => {
      // Who has taken one back does not take back the other.
      if (![...orders, ...twins].some(({ number }) => tooMany.has(number))) note(twins);
    });
    const random = randomFrom(seed);
    const server = new GatewayServer(random);
    server.state.settings.features.push({
      name: 'SplitAlcoholicAndNonAlcoholicProductsWhenCreatingOrder',
      isActive: true,
    });
    const placedBefore = server.state.orders.length;
    const added = new Map([['p-1', 48]]);
    const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
    const add = (productId: string, quantity: number) =>
      added.set(productId, (added.get(productId) ?? 0) + quantity);
    const open = async () => {
      const opened = await Tab.open(server);
      while (!opened.knowsCart) await wait(1000);
      return opened;
    };
    const tabs = [await open()];

    /** New lines show with the server's answer, but the customer knows what he has typed. */
    const typed = (tab: Tab, productId: string): number => {
      const {
        changedItems = [],
        pending = [],
        processing = [],
      } = stored<CartChangesBuffer>('products_buffer');
      const change = [...changedItems, ...processing, ...pending].findLast(
        (other) => other.productId === productId,
      );
      return change?.quantity ?? tab.quantities[productId] ?? 0;
    };
    const isUnsent = (productId: string): boolean => {
      const { pending = [], processing = [] } = stored<CartChangesBuffer>('products_buffer');
      return [...pending, ...processing].some((change) => change.productId === productId);
    };
    /** By the colleague. */
    const raised = new Set<string>();
    /** Nobody counts on from a quantity that his page does not show yet. Ordered lines it shows no longer. */
    const isSeen = (tab: Tab, productId: string): boolean => {
      const { records = [] } = stored<Orders>('order-records');
      return (
        typed(tab, productId) === (server.quantities('out-1')[productId] ?? 0) ||
        (!raised.has(productId) && (isUnsent(productId) || records.some(({ numbers }) => numbers)))
      );
    };
    const change = (tab: Tab) => {
      const productId = pick(products);
      if (!isSeen(tab, productId)) return;
      raised.delete(productId);
      const before = typed(tab, productId);
      // What has perhaps been ordered cannot be taken back here.
      const isOrdering = tabs.some((other) => other.isOrdering);
      const least = isOrdering || stored<Orders>('order-records').lost?.length ? before : 0;
      const quantity = least + (random() < 0.2 ? 0 : 1 + Math.floor(random() * 99));
      add(productId, quantity - before);
      tab.change(productId, quantity);
    };
    /** A lost save may undo changes, which looks just like a colleague who takes out what she has ordered. */
    const mayBeUndone = () => localStorage.getItem('late-saves') !== null;
    const letColleagueAdd = () => {
      const [productId, quantity] = [pick(products), 1 + Math.floor(random() * 99)];
      if (isUnsent(productId)) return;
      raised.add(productId);
      server.raiseByColleague(productId, quantity);
      add(productId, quantity);
    };

    for (let step = 0; step < steps; step++) {
      const index = Math.floor(random() * tabs.length);
      const tab = tabs[index] as Tab;
      const chance = random();
      if (chance < 0.35) change(tab);
      else if (chance < 0.6) tab.order();
      else if (chance < 0.72) {
        server.state.breaksOffAfter = random() < 0.5 ? 1 : undefined;
        tab.order(true);
      } else if (chance < 0.75 && server.isQuiet && !products.some(isUnsent) && !mayBeUndone())
        server.orderByColleague();
      else if (chance < 0.8 && server.isQuiet) letColleagueAdd();
      else if (chance < 0.82 && server.isQuiet) server.changeOnOtherDevice('out-2', 'p-1', 1);
      else if (chance < 0.85 && tabs.length === 1) tabs.push(await open());
      else if (chance < 0.87) server.sleep(random() * 3);
      else if (tabs.length === 1 || !products.some(isUnsent)) {
        tabs.splice(index, 1);
        tab.close();
        if (!tabs.length) tabs.push(await open());
      }
      await wait(random() * 8000);
    }
    server.isCalm = true;
    await wait(6 * 60_000);
    const placed = server.state.orders.slice(0, server.state.orders.length - placedBefore);
    const inCart = server.quantities('out-1');
    const kept = products.map((productId) => {
      const ordered = placed
        .filter(({ number }) => !tooMany.has(number))
        .flatMap(({ items }) => items)
        .filter((item) => item.productId === productId && !item.isGift)
        .reduce((sum, { quantity }) => sum + quantity, 0);
      return ordered + (inCart[productId] ?? 0);
    });
    expect(
      placed.filter(({ outletId }) => outletId !== 'out-1'),
      'for the other outlet',
    ).toEqual([]);
    expect(kept, 'ordered and in the cart').toEqual(products.map((productId) => added.get(productId) ?? 0));
    return placed.length;
  }

  it('orders everything once', { timeout: walkTimeout }, async () => {
    let placed = 0;
    const walked = await walkAll(walks, async (seed) => {
      placed += await walk(seed);
    });
    expect(placed).toBeGreaterThan(walked / 2);
  });
});
