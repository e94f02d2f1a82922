import { randomFrom, simulateBrowser } from '../../testing/cart-walk/environment';
import { ShakyServer } from '../../testing/cart-walk/shaky-server';
import { Tab } from '../../testing/cart-walk/tab';
import { wait, walkAll, walkTimeout } from '../../testing/cart-walk/walks';
import { CookieName } from '#app/core/config/cookie-name';
import type { CartChangesBuffer } from './store/state';

const walks = 60;
const steps = 25;
const products = ['p-1', 'p-2', 'p-3', 'p-4'];

type Quantities = Record<string, number>;
const sorted = (quantities: Quantities) =>
  Object.entries(quantities)
    .filter(([, quantity]) => quantity)
    .sort()
    .join(' ');

/**
 * Changes, bursts, failed, late and lost answers, reloads, days with the device closed, a second tab that comes and
 * goes, times without the network, other outlets and distributors, a colleague at the same lines, another device that
 * works for another outlet, carts that are replaced or emptied: in the end the server's carts are what the users meant. Who changes
 * a quantity that he has not seen yet changes nothing.
 */
describe('random walk over the cart', () => {
  simulateBrowser();

  async function walk(seed: number, hasSecondTab: boolean): Promise<void> {
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    document.cookie = `${CookieName.CURRENT_STORE}=; path=/; expires=${new Date(0).toUTCString()}`;
    const random = randomFrom(seed);
    const server = new ShakyServer(random, { hasGateway: true });
    let outlet = 'out-1';
    let store = 'store-1';
    /** By outlet and store. */
    const wanted: Record<string, Quantities> = { 'out-1/store-1': { 'p-1': 48 } };
    const wantedHere = () => (wanted[`${outlet}/${store}`] ??= {});
    let isOffline = false;
    let latestQuantity = 100;
    const tabs = [await Tab.open(server)];
    const until = async (answer: Promise<boolean>): Promise<boolean> => {
      let isDone = false;
      void answer.then(() => (isDone = true));
      while (!isDone) {
        await wait(1000);
        for (const tab of tabs) tab.answerQuestions();
      }
      return answer;
    };
    const pick = () => products[Math.floor(random() * products.length)] ?? '';
    const want = (productId: string, quantity: number) => (wantedHere()[productId] = quantity);

    /** Changed by this user, in whatever tab, and not yet sent. */
    const readUnsent = () => {
      const { pending = [], processing = [] } = JSON.parse(
        localStorage.getItem('products_buffer') ?? '{}',
      ) as Partial<CartChangesBuffer>;
      return [...processing, ...pending];
    };
    const isWaiting = (productId: string, quantity: number): boolean =>
      readUnsent().findLast((other) => other.productId === productId)?.quantity === quantity;
    /** By outlet and store: chosen without the network at a depot whose cart nobody had seen. It comes on top. */
    const unseen: Record<string, Quantities> = {};
    const bringUnseen = async () => {
      const { [`${outlet}/${store}`]: chosen } = unseen;
      if (isOffline || !chosen) return;
      delete unseen[`${outlet}/${store}`];
      do await wait(1000);
      while (!tabs[0]?.knowsCart || readUnsent().length);
      for (const [productId, quantity] of Object.entries(chosen)) {
        want(productId, (wantedHere()[productId] ?? 0) + quantity);
      }
    };
    const change = (tab: Tab) => {
      if (!tab.knowsCart && !isOffline) return;
      const productId = pick();
      const quantity = random() < 0.25 ? 0 : latestQuantity++;
      const latest = wantedHere()[productId] ?? 0;
      const shown = tab.shows(productId);
      // A late save may have undone the latest quantity, and who sees that changes what is there.
      const isUndone = server.hasBeenLate && shown === (server.quantities(outlet, store)[productId] ?? 0);
      if (!tab.knowsCart) (unseen[`${outlet}/${store}`] ??= {})[productId] = quantity;
      else if (shown === latest || isUndone || isWaiting(productId, latest)) want(productId, quantity);
      if (isOffline) tab.changeOffline(productId, quantity);
      else tab.change(productId, quantity);
    };
    const letColleagueChange = () => {
      const productId = pick();
      const quantity = latestQuantity++;
      server.changeByColleague(outlet, productId, quantity, store);
      want(productId, quantity);
    };
    /** No distributor has been chosen there. */
    const useOtherDevice = () => {
      const [place, quantity, productId] = [random() < 0.5 ? 'out-1' : 'out-2', latestQuantity++, pick()];
      server.changeOnOtherDevice(place, productId, quantity);
      (wanted[`${place}/store-1`] ??= {})[productId] = quantity;
    };
    const reload = async (index: number) => {
      tabs[index]?.close();
      tabs[index] = await Tab.open(server);
    };
    /** What a late save does to the cart is noticed until the next morning. */
    let hoursToNotice = 11;
    const closeForDays = async () => {
      tabs.forEach((tab) => tab.close());
      const mayBeLate = server.hasBeenLate || !server.isQuiet;
      const hours = random() * (mayBeLate ? hoursToNotice : 72);
      if (mayBeLate) hoursToNotice -= hours;
      await wait(30_000);
      vi.setSystemTime(Date.now() + hours * 60 * 60_000);
      tabs.splice(0, tabs.length, await Tab.open(server));
    };
    const openOrCloseSecondTab = async () => {
      if (tabs.length === 1) tabs.push(await Tab.open(server));
      else tabs.splice(Math.floor(random() * 2), 1)[0]?.close();
    };
    const goWithoutNetwork = async (tab: Tab) => {
      // The catalogue is stored first, and by then the page has its cart.
      if (!isOffline && !(tab.knowsCart && server.isQuiet)) return;
      isOffline = !isOffline;
      if (!isOffline) {
        tab.goOnline();
        return bringUnseen();
      }
      tab.goOffline();
      // What was on its way has arrived by then.
      await wait(30_000);
    };
    /** Each outlet has a depot of its own. */
    const notePlace = () => {
      ({ outletId: outlet = outlet, storeId: store = store } = tabs[0] ?? {});
    };
    const switchOutlet = async (tab: Tab) => {
      if (await until(tab.switchOutlet(outlet === 'out-1' ? 'out-2' : 'out-1'))) await reload(0);
      notePlace();
      await bringUnseen();
    };
    /** What the tabs have begun has ended, also what may still arrive late. */
    const settle = async () => {
      const isLeft = (key: string) => /\[[^\]]/.test(localStorage.getItem(key) ?? '');
      do await wait(70_000);
      while (!server.isQuiet || isLeft('products_buffer') || isLeft('unfinished-steps'));
    };
    /** Nothing or an earlier order takes the place of the cart, or leaves it as it was. What the next page adds stays. */
    const replaceBasket = async (index: number) => {
      await settle();
      const order = random() < 0.5 ? server.state.orders[0] : undefined;
      if (!tabs[index]?.knowsCart) return;
      const ordered = (order?.items ?? [])
        .filter(({ isGift }) => !isGift)
        .map((item) => [item.productId, item.quantity]);
      const outcomes = [wantedHere(), Object.fromEntries(ordered) as Quantities];
      if (order) tabs[index].orderAgain(order);
      else tabs[index].clear();
      await wait(random() * 5000);
      if (random() < 0.7) {
        await reload(index);
        do await wait(random() * 5000);
        while (!tabs[index].knowsCart);
        const quantity = latestQuantity++;
        tabs[index].change('p-5', quantity);
        for (const outcome of outcomes) outcome['p-5'] = quantity;
      }
      await settle();
      const now = sorted(server.quantities(outlet, store));
      const outcome = outcomes.find((quantities) => sorted(quantities) === now);
      expect(outcome, `${now} after ${outcomes.map(sorted).join(' or ')}`).toBeDefined();
      expect(sorted(tabs[0]?.quantities ?? {}), 'basket on the screen').toBe(now);
      wanted[`${outlet}/${store}`] = { ...outcome };
    };
    const reloadMeanwhile = async (tab: Tab) => {
      void tab.switchOutlet(outlet === 'out-1' ? 'out-2' : 'out-1');
      await wait(random() * 4000);
      await reload(0);
      notePlace();
    };
    const chooseDepot = async (tab: Tab) => {
      const next = server.state.fulfillmentCenters[store === 'store-1' ? 1 : 0];
      if (next && (await until(tab.chooseDepot(next)))) store = next.storeId;
      await bringUnseen();
    };
    const signOut = async (tab: Tab) => {
      if ((await until(tab.mayLeave())) && !server.hasBeenLate)
        expect(sorted(server.quantities(outlet, store))).toBe(sorted(wantedHere()));
    };

    for (let step = 0; step < steps; step++) {
      const index = Math.floor(random() * tabs.length);
      const tab = tabs[index];
      if (!tab) break;
      const chance = random();
      if (chance < 0.5) change(tab);
      else if (chance < 0.6 && server.isQuiet) letColleagueChange();
      else if (chance < 0.65 && server.isQuiet) useOtherDevice();
      else if (chance < 0.72) await reload(index);
      else if (chance < 0.74 && !isOffline) await replaceBasket(index);
      else if (chance < 0.75) await closeForDays();
      else if (hasSecondTab && chance < 0.9) await openOrCloseSecondTab();
      else if (!hasSecondTab && chance < 0.85) await goWithoutNetwork(tab);
      else if (!hasSecondTab && !isOffline && chance < 0.88) await switchOutlet(tab);
      else if (!hasSecondTab && !isOffline && chance < 0.9) await reloadMeanwhile(tab);
      else if (!hasSecondTab && chance < 0.95) await chooseDepot(tab);
      else if (!isOffline) await signOut(tab);
      await wait(random() * 900);
    }
    if (isOffline && tabs[0]) await goWithoutNetwork(tabs[0]);
    server.isCalm = true;
    await wait(120_000);
    const showCart = async ([tab]: readonly Tab[]) => {
      tab?.readCart();
      await wait(30_000);
    };
    await showCart(tabs);
    // What a late save has done to a cart is noticed, and made good, when somebody opens it.
    for (const next of [chooseDepot, switchOutlet, chooseDepot, switchOutlet]) {
      if (hasSecondTab || !tabs[0]) break;
      await next(tabs[0]);
      await showCart(tabs);
    }
    for (const [place, quantities] of Object.entries(wanted)) {
      const [outletId = '', storeId] = place.split('/');
      expect(sorted(server.quantities(outletId, storeId)), `server's cart of ${place}`).toBe(
        sorted(quantities),
      );
    }
    expect(sorted(tabs[0]?.quantities ?? {}), 'cart on the screen').toBe(sorted(wantedHere()));
  }

  it.each([
    ['one tab', false],
    ['a second tab that comes and goes', true],
  ])(`ends as the users meant it, with %s`, { timeout: walkTimeout }, async (_, hasSecondTab) => {
    await walkAll(walks, (seed) => walk(seed, hasSecondTab));
  });
});
