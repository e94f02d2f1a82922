import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { ShakyServer } from '../../../testing/cart-walk/shaky-server';
import { Tab } from '../../../testing/cart-walk/tab';
import type { CartChangesBuffer } from '../store/state';

const walks = 60;
const steps = 20;
const products = ['p-1', 'p-2', 'p-3', 'p-4'];

/**
 * Orders between changes, with failed, late and lost answers and closed windows: what the customer has put into the
 * cart is ordered once or still there, however it went.
 */
describe('random walk over orders', () => {
  simulateBrowser();

  async function walk(seed: number): Promise<number> {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    const random = randomFrom(seed);
    const server = new ShakyServer(random);
    const placedBefore = server.state.orders.length;
    const added = new Map([['p-1', 48]]);
    const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);
    const open = async () => {
      const opened = await Tab.open(server);
      while (!opened.knowsCart) await wait(1000);
      return opened;
    };
    let tab = await open();

    /** New lines show with the server's answer, but the customer knows what he has typed. */
    const typed = (productId: string): number => {
      const {
        changedItems = [],
        pending = [],
        processing = [],
      } = JSON.parse(localStorage.getItem('products_buffer') ?? '{}') as Partial<CartChangesBuffer>;
      const change = [...changedItems, ...processing, ...pending].findLast(
        (other) => other.productId === productId,
      );
      return change?.quantity ?? tab.quantities[productId] ?? 0;
    };
    const change = () => {
      const productId = products[Math.floor(random() * products.length)] ?? '';
      const before = typed(productId);
      // What has been ordered meanwhile cannot be taken back.
      const least = tab.isOrdering ? before : 0;
      const quantity = least + (random() < 0.2 ? 0 : 1 + Math.floor(random() * 99));
      added.set(productId, (added.get(productId) ?? 0) + quantity - before);
      tab.change(productId, quantity);
    };

    for (let step = 0; step < steps; step++) {
      const chance = random();
      if (chance < 0.4) change();
      else if (chance < 0.85) tab.order();
      else {
        tab.close();
        tab = await open();
      }
      await wait(random() * 8000);
    }
    server.isCalm = true;
    await wait(180_000);
    const placed = server.state.orders.slice(0, server.state.orders.length - placedBefore);
    const inCart = server.quantities('out-1');
    const kept = products.map((productId) => {
      const ordered = placed
        .flatMap(({ items }) => items)
        .filter((item) => item.productId === productId && !item.isGift)
        .reduce((sum, { quantity }) => sum + quantity, 0);
      return ordered + (inCart[productId] ?? 0);
    });
    expect(kept, 'ordered and in the cart').toEqual(products.map((productId) => added.get(productId) ?? 0));
    tab.close();
    return placed.length;
  }

  it('orders everything once', { timeout: 60_000 }, async () => {
    const failures: string[] = [];
    let placed = 0;
    for (let seed = 1; seed <= walks; seed++) {
      placed += await walk(seed).catch((error: unknown) => {
        failures.push(`seed ${seed}: ${String((error as Error).stack).slice(0, 500)}`);
        return 0;
      });
    }
    expect(failures).toEqual([]);
    expect(placed).toBeGreaterThan(walks / 2);
  });
});
