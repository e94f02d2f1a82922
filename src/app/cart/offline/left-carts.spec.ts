/*
 * Follows a cart that was changed offline and then left for another depot, until its own depot is
 * chosen again. Every test starts with 61 of p-1 waiting for store-1 while the tab is online at
 * store-2. They differ in what comes between: a reload, a lost network, another change or another
 * outlet.
 */
import { CookieName } from '#app/core/config/cookie-name';
import { simulateBrowser } from '../../../testing/cart-walk/environment';
import { ShakyServer } from '../../../testing/cart-walk/shaky-server';
import { Tab } from '../../../testing/cart-walk/tab';

describe('a cart whose depot was left without the network', () => {
  simulateBrowser();

  const wait = (ms = 5000) => vi.advanceTimersByTimeAsync(ms);
  let server: ShakyServer;
  let tab: Tab;

  async function reload(): Promise<void> {
    tab.close();
    tab = await Tab.open(server);
  }

  async function chooseDepot(storeId: string): Promise<void> {
    const depot = server.state.fulfillmentCenters.find((one) => one.storeId === storeId);
    // Not awaited, as the clock stands still until the test moves it. Waiting 0 ms runs only what
    // is due now, which leaves the tests a moment before the server's answer.
    if (depot) void tab.chooseDepot(depot);
    await wait(0);
  }

  async function switchOutlet(outletId: string): Promise<void> {
    void tab.switchOutlet(outletId);
    await wait();
  }

  beforeEach(async () => {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    // Cookies outlive localStorage.clear(), and would carry the depot or outlet of one test into
    // the next.
    for (const name of Object.values(CookieName)) document.cookie = `${name}=; path=/; max-age=0`;
    server = new ShakyServer(() => 0.5);
    server.isCalm = true;
    tab = await Tab.open(server);
    await wait();
    tab.goOffline();
    tab.changeOffline('p-1', 61);
    await chooseDepot('store-2');
    tab.goOnline();
    await wait();
  });

  afterEach(() => Tab.closeAll());

  it('goes on where the network is gone again before the server has shown it', async () => {
    await chooseDepot('store-1');
    await reload();
    tab.goOffline();
    // The reload has dropped all that was in memory, so the 61 must come from storage.
    expect(tab.quantities).toEqual({ 'p-1': 61 });
    tab.changeOffline('p-1', 70);
    tab.goOnline();
    await wait();
    expect(server.quantities('out-1')).toEqual({ 'p-1': 70 });
  });

  it('keeps apart from one that was begun before the server had shown any', async () => {
    await reload();
    tab.goOffline();
    tab.changeOffline('p-3', 30);
    await chooseDepot('store-1');
    // Two carts now exist for one outlet. Each shows up at its own depot, and neither takes lines
    // from the other.
    expect(tab.quantities).toEqual({ 'p-1': 61 });
    await chooseDepot('store-2');
    expect(tab.quantities).toEqual({ 'p-3': 30 });
  });

  // 61 wait from the earlier visit. A typed 70 replaces them, while 10 more go on top: 61 + 10 =
  // 71.
  it.each([
    ['70 that are typed', 'change', 70, 70],
    ['10 more', 'changeOffline', 10, 71],
  ] as const)('gets %s before the server has shown it', async (_, change, quantity, sum) => {
    await chooseDepot('store-1');
    await reload();
    tab[change]('p-1', quantity);
    await wait();
    expect(server.quantities('out-1')).toEqual({ 'p-1': sum });
  });

  it('waits for its own page, while one that is about to close reads it on the way to another outlet', async () => {
    await switchOutlet('out-2');
    await reload();
    await wait();
    await switchOutlet('out-1');
    // This page reads the cart of the outlet although the reload below ends it. If it used up the
    // waiting changes here, the 61 would be lost with it.
    tab.readCart();
    await wait();
    await reload();
    await wait();
    await chooseDepot('store-1');
    await wait();
    expect(server.quantities('out-1')).toEqual({ 'p-1': 61 });
  });
});
