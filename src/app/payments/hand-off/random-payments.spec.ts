/*
 * Plays seeded customers against a simulated server and a card provider that may charge, decline
 * or keep silent, then compares the books. Each walk tallies the charges and the goods put into
 * the basket, while pages come and go over the same server state. Payments and orders are started
 * without waiting for their end, so a reload or a second payment can cut into one still running.
 * After two last visits the tallies are held against the server's orders and basket.
 */
import { HttpBackend } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { finalize } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { cartPending, cartSetPaymentMethod, OrderSender, selectCart } from '#app/cart/index';
import { cartFeatures } from '#app/cart/features';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { Deployment } from '#app/core/config/deployment';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { endPayment } from '../../../../sandbox/payments/attempts';
import { endLocks, startLocks } from '../../../testing/browser-locks';
import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { ShakyServer } from '../../../testing/cart-walk/shaky-server';
import { wait, walkAll, walkTimeout } from '../../../testing/cart-walk/walks';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { noteReturn } from '../awaited-payments';
import { paymentsFeatures } from '../features';
import { PaymentStarter } from '../pages/payment-starter';
import { cardMethod } from '../payment-methods';
import { PaymentRollbackService } from '../payment-rollback-service';
import { PaymentHandOff } from './payment-hand-off';

const walks = 60;
const steps = 20;
const minute = 60_000;
const products = ['p-1', 'p-2'];

/**
 * Customers who order, pay by card or on the page of a provider, give up, pay again and leave in the middle of all that,
 * with failed and lost answers of the server and of the card provider: no order is charged twice, or charged and taken
 * back, the server hears of each charge, and what was put into the cart is ordered once or still there.
 */
describe('random walk over payments', () => {
  simulateBrowser();

  async function walk(seed: number): Promise<number> {
    // Cleared here and not in open(), so that what a closed page has noted can reach the next one.
    localStorage.clear();
    sessionStorage.clear();
    const random = randomFrom(seed);
    // The server draws from the same generator as the walk, so one more call of random() anywhere
    // shifts whatever is drawn after it.
    const server = new ShakyServer(random);
    const { state } = server;
    const earlier = new Set(state.orders);
    const placed = () => state.orders.filter((order) => !earlier.has(order));
    const user = { ...structuredClone(server.customer), isPopPilotUser: true };
    for (const [key, value] of [
      ['bearer_token', '{}'],
      ['project_id', '"proj_1"'],
      ['card-token', 'card_2'],
    ] as const)
      localStorage.setItem(key, value);

    const charges = new Map<string, number>();
    let page = 0;
    let close: () => void = () => undefined;

    window.ProcessOut = class {
      makeCardPayment(
        ...[invoiceId, , , onSuccess, onError]: [string, string, object, () => void, (e: object) => void]
      ) {
        // Holds the page that asked: once open() has raised the number, a late answer is dropped,
        // as if the tab were closed.
        const from = page;
        const answer = (tell: () => void) =>
          setTimeout(() => from === page && tell(), random() * (random() < 0.2 ? 8 * minute : 5000));
        // Below 0.35 no money moves: declined, connection lost, or silence. From there on the
        // order is charged, yet below 0.5 the page hears of a lost connection and up to 0.6
        // nothing. So 0.25 and 0.4 look the same to the page, and only the second has charged.
        const fate = random();
        if (fate < 0.2) return void answer(() => onError({ code: 'payment.declined' }));
        if (fate < 0.3) return void answer(() => onError({ code: 'connection.lost' }));
        if (fate < 0.35) return;
        // The part after the last underscore has to be the order number, as the lookup below and
        // the final check compare it with order.number.
        const number = invoiceId.split('_').at(-1) ?? '';
        charges.set(number, (charges.get(number) ?? 0) + 1);
        // The provider tells the server by itself, too.
        const order = state.orders.find((other) => other.number === number);
        // Not bound to the page, unlike the answers: the news of a charge arrives within ten
        // minutes even if the customer has left.
        setTimeout(
          () => order && endPayment(order, state.startedAmounts, 'Authorized'),
          random() * 10 * minute,
        );
        if (fate < 0.5) answer(() => onError({ code: 'connection.lost' }));
        else if (fate > 0.6) answer(onSuccess);
      }
    };

    const open = () => {
      close();
      TestBed.resetTestingModule();
      // The browser frees what a page has locked.
      endLocks();
      startLocks();
      page++;
      const connection = server.connect();
      ({ close } = connection);
      const { store } = startStore(
        provideEffects(...cartFeatures.effects, ...paymentsFeatures.effects),
        { provide: HttpBackend, useValue: connection },
        { provide: Deployment, useValue: { read: async () => ({}) } },
      );
      const settings = { allowUnfinishedPaymentsProcessing: seed % 4 > 0 };
      store.dispatch(settingsFetched(settingsWith('OrderPaymentsProcessing')));
      store.dispatch(settingsStoreFetched([{ id: '', settings }]));
      store.dispatch(
        authUserLoginSuccess({ user, homePageUrl: '/' } as Parameters<typeof authUserLoginSuccess>[0]),
      );
      store.dispatch(cartSetPaymentMethod(cardMethod));
      store.dispatch(cartPending());
      // No spy: all of them are kept until the test ends, each with its page.
      TestBed.inject(ModalService).ask = async (id: ModalId) =>
        ({ isAgreed: id === ModalId.orderHasUnfinishedPayments }) as never;
    };

    const press = (paymentMethod: string) => {
      const sender = TestBed.inject(OrderSender);
      // One press at a time for each page. The finalize below releases the sender after success
      // and failure alike, so that a failed order does not stand in the way of the next press.
      if (sender.isUnderWay()) return;
      if (!read(selectCart).items.length) return TestBed.inject(Store).dispatch(cartPending());
      sender.press();
      sender
        .place(TestBed.inject(KavApiCartsService).createOrder({ body: { paymentMethod } }))
        .pipe(finalize(() => sender.release()))
        .subscribe({
          next: ({ orders = [] }) =>
            paymentMethod === cardMethod.code && void TestBed.inject(PaymentHandOff).start(orders),
          error: () => undefined,
        });
    };
    const added = new Map([['p-1', 48]]);
    const fillBasket = () => {
      const [productId = ''] = products.slice(Math.floor(random() * products.length));
      const quantity = 1 + Math.floor(random() * 20);
      added.set(productId, (added.get(productId) ?? 0) + quantity);
      server.raiseByColleague(productId, quantity);
    };

    open();
    for (let step = 0; step < steps; step++) {
      // One draw picks the step, and the order of the branches matters. With an unpaid order 0.6
      // starts a payment through PaymentStarter; without one the same 0.6 presses the order
      // button, or fills the basket if it is empty.
      const chance = random();
      const order = placed().find(({ isPaid }) => !isPaid);
      if (chance < 0.2) open();
      else if (chance < 0.25 || (!order && !Object.keys(server.quantities('out-1')).length)) {
        if (server.isQuiet) fillBasket();
      } else if (!order || chance < 0.3) press(random() < 0.6 ? cardMethod.code : 'ONLINE');
      // As two tabs do, also while the last press is under way.
      else if (chance < 0.55) void TestBed.inject(PaymentHandOff).payAgain(order, cardMethod);
      else if (chance < 0.7)
        void TestBed.inject(PaymentStarter)
          .start(order.number, null)
          .catch(() => null);
      else if (chance < 0.75 && order.hasUnfinishedPayments && !charges.has(order.number)) {
        // Plays a payment on the provider's page, left out where the card was charged, as the walk
        // itself would then pay twice. "Paid" instead of the card's "Authorized" lets isKnown tell
        // the two apart.
        endPayment(order, state.startedAmounts, 'Paid');
        open();
        noteReturn(order);
      } else void TestBed.inject(PaymentRollbackService).giveUp(order.number);
      await wait(random() * (random() < 0.1 ? 18 * minute : 10_000));
    }
    server.isCalm = true;
    // News of a charge takes less than 10 minutes and a late answer less than 8, so what is
    // pending arrives during the 11 minutes of the first visit. The second one opens with all that
    // known.
    for (let visit = 0; visit < 2; visit++) {
      open();
      await wait(11 * minute);
    }
    // What was paid on the provider's page must not be charged as well.
    const isKnown = (number: string) =>
      placed().some(
        (order) =>
          order.number === number && order.isPaid && !order.payments?.some(({ status }) => status === 'Paid'),
      );
    expect(
      [...charges].filter(([number, count]) => count > 1 || !isKnown(number)),
      'charged',
    ).toEqual([]);
    const inCart = server.quantities('out-1');
    const kept = products.map((productId) =>
      placed()
        .flatMap(({ items }) => items)
        .filter((item) => item.productId === productId && !item.isGift)
        .reduce((sum, { quantity }) => sum + quantity, inCart[productId] ?? 0),
    );
    // Equality guards both directions. If 5 of p-1 join the 48 counted from the start, orders and
    // basket must hold 53 together: fewer means lost goods, more means that lines came back while
    // their order stayed, or came back twice.
    expect(kept, 'ordered and in the basket').toEqual(products.map((productId) => added.get(productId) ?? 0));
    close();
    return charges.size;
  }

  afterEach(() => void delete window.ProcessOut);

  it('charges each order once, and loses none', { timeout: walkTimeout }, async () => {
    // Keeps the test from passing when hardly any payment goes through: 60 finished walks need at
    // least 12 charged orders, while 4 walks need none, as 4 / 5 is rounded down.
    let charged = 0;
    const walked = await walkAll(walks, async (seed) => {
      charged += await walk(seed);
    });
    // A busy machine gets no further than the first few, of which not each one pays.
    expect(charged).toBeGreaterThanOrEqual(Math.floor(walked / 5));
  });
});
