/*
 * Walks through what becomes of a cart when its page closes in the middle of a slow change and
 * another page opens on the same server and storage. Each walk begins a change, closes the tab at
 * a chosen moment, opens the next one and gives it time to settle. Then the server's cart and the
 * page's own are compared with what the user wanted.
 */
import type { OrderLineItem } from '#app/api/orders/types';
import type { Quantities } from '../../testing/changing-cart';
import { simulateBrowser } from '../../testing/cart-walk/environment';
import { SlowServer } from '../../testing/cart-walk/slow-server';
import { Tab } from '../../testing/cart-walk/tab';
import { wait } from '../../testing/cart-walk/walks';

const file = [{ productId: 'p-2', quantity: 6, purchaseOrderNumber: 'PO-1', updatePurchaseOrderNumber: '' }];
/**
 * Joins the earlier order below and is missing from the expected quantities: a line that cannot be
 * had must not hold up the others.
 */
const soldOut = { productId: 'sold out', quantity: 3 } as OrderLineItem;

describe('a page that is left while the server still changes its cart', () => {
  let server: SlowServer;
  simulateBrowser();
  beforeEach(() => {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new SlowServer();
  });
  afterEach(() => Tab.closeAll());

  const open = async () => {
    const tab = await Tab.open(server);
    await wait(1000);
    return tab;
  };
  /** Leaves the first page so long after its first change of the cart, for which the server takes the pause. */
  const leave = async (begin: (tab: Tab) => void, pause: number, time: number) => {
    // The page opens before the pause is set, so only the change itself is slow.
    const tab = await open();
    server.pause = pause;
    begin(tab);
    // The time counts from the moment the server is at work, not from the click, since a page may
    // send later than it is told to.
    while (!server.isAtWork) await wait(10);
    await wait(time);
    tab.close();
    server.pause = 0;
  };

  it.each<[string, (tab: Tab) => void, Quantities, Quantities]>([
    [
      'an earlier order',
      (tab) => {
        const [order] = server.state.orders;
        if (order) tab.orderAgain({ ...order, items: [...order.items, soldOut] });
      },
      { 'p-2': 80, 'p-20': 48 },
      { 'p-5': 7 },
    ],
    // No single product can join it.
    ['an order file', (tab) => tab.upload(file), { 'p-2': 6 }, {}],
    ['nothing', (tab) => tab.clear(), {}, { 'p-5': 7 }],
    ['nothing after its order', (tab) => tab.order(), {}, { 'p-1': 7, 'p-5': 7 }],
  ])('leaves %s there, and what the next page adds', async (_, begin, left, added) => {
    const wanted = { ...left, ...added };
    for (const pause of [300, 3000, 6000]) {
      // With a pause of 300 the page closes after 150, within the first request, and after 450,
      // when that one is over and a later one may be under way.
      for (const time of [pause / 2, pause * 1.5]) {
        server = new SlowServer();
        // beforeEach runs once for all six rounds, so records of the round before would otherwise
        // meet a new server.
        localStorage.removeItem('order-records');
        await leave(begin, pause, time);
        const next = await open();
        for (const [productId, quantity] of Object.entries(added)) next.change(productId, quantity);
        await wait(90_000);
        // Both sides count: a page could show the right cart while the server holds another, or
        // the other way round.
        expect([server.quantities('out-1'), next.quantities], `${pause} ms, left after ${time}`).toEqual([
          wanted,
          wanted,
        ]);
        next.close();
      }
    }
  });

  it('keeps the earlier order where the last request overtakes the one that empties the cart', async () => {
    const [order] = server.state.orders;
    await leave((tab) => order && tab.orderAgain(order), 6000, 100);
    // Sets up by hand what the server holds once the requests have crossed: the lines of the order
    // and nothing else. The next page has to leave them alone, neither emptying the cart nor
    // adding the order twice.
    const cart = server.state.carts['out-1/store-1'];
    if (cart) cart.lines = [];
    const wanted = { 'p-2': 80, 'p-20': 48 };
    for (const [productId, quantity] of Object.entries(wanted)) {
      server.changeByColleague('out-1', productId, quantity);
    }
    const next = await open();
    await wait(90_000);
    expect([server.quantities('out-1'), next.quantities]).toEqual([wanted, wanted]);
  });

  it('does not bring back what a colleague has ordered since', async () => {
    await leave((tab) => tab.order(), 6000, 100);
    const next = await open();
    next.change('p-5', 7);
    await wait(2000);
    expect(server.quantities('out-1')).toEqual({ 'p-5': 7 });
    // The 7 had reached the server and were ordered there. A page that still took them for missing
    // would put them into the new cart.
    server.orderByColleague();
    await wait(90_000);
    expect([server.quantities('out-1'), next.quantities]).toEqual([{}, {}]);
  });
});
