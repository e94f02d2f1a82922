import { Location } from '@angular/common';
import { HttpBackend } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { cartInProgress, cartPending, OrderNotices, OrderSender, selectCartRemarks } from '#app/cart/index';
import { cartFeatures } from '#app/cart/features';
import { authUserEdit } from '#app/core/auth-state/actions';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { endLocks, startLocks } from '../../testing/browser-locks';
import { type Fate, FaultyServer } from '../../testing/faulty-server';
import { settingsWith } from '../../testing/settings-with';
import { shownAlert } from '../../testing/shown-alert';
import { read, startStore } from '../../testing/store-test-bed';
import { awaitPayment } from './awaited-payments';
import { EarlierPayment } from './earlier-payment';
import { paymentsFeatures } from './features';
import { OrderReturn } from './order-return';
import { FailedPaymentPage } from './pages/failed-payment-page';
import { PaymentRollbackService } from './payment-rollback-service';
import type { WayOn } from './way-on';

const number = 'CO1101';
const minute = 60_000;
const coupon = 'TENOFF';

describe('an order whose payment was given up', () => {
  let server: FaultyServer;
  const wait = (ms = 1000) => vi.advanceTimersByTimeAsync(ms);
  const told = () => read(selectModalEntry(ModalId.paymentFailed))?.data;
  const find = (wanted = number) => server.state.orders.find((order) => order.number === wanted);

  /** Another page of the same browser. */
  async function open(settings: Partial<StoreSettings> = {}, address = '/'): Promise<void> {
    TestBed.resetTestingModule();
    const { store } = startStore(provideEffects(...cartFeatures.effects, ...paymentsFeatures.effects), {
      provide: HttpBackend,
      useValue: server,
    });
    store.dispatch(settingsFetched(settingsWith()));
    TestBed.inject(Location).replaceState(address);
    const rules = { allowUnfinishedPaymentsProcessing: true, ...settings };
    store.dispatch(settingsStoreFetched([{ id: '', settings: rules }]));
    const account = server.state.accounts.find(({ user }) => user.userName === 'customer');
    if (account) store.dispatch(authUserEdit(structuredClone(account.user)));
    store.dispatch(cartPending());
    await wait(100);
  }

  /** Answers where the customer is led, however long that takes. */
  async function giveUp(wanted = number, target?: string): Promise<WayOn | undefined> {
    let way: WayOn | undefined;
    void TestBed.inject(PaymentRollbackService)
      .giveUp(wanted, target)
      .then((found) => (way = found));
    await wait(3 * minute);
    return way;
  }

  async function place(): Promise<void> {
    const sender = TestBed.inject(OrderSender);
    const body = {
      paymentMethod: 'ONLINE',
      comment: 'Ring twice',
      invoiceType: 'tax',
      preferredDeliveryDate: '2027-12-30',
    };
    sender.press();
    sender.place(TestBed.inject(KavApiCartsService).createOrder({ body })).subscribe();
    await wait();
    sender.release();
  }

  beforeEach(async () => {
    vi.useFakeTimers();
    startLocks();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new FaultyServer();
    server.cart.couponCode = coupon;
    await open();
    await place();
    TestBed.inject(KavApiOrdersService).processOrderPayment({ orderNumber: number }).subscribe();
    await wait();
    // The provider has led back.
    await open();
    expect([server.lines, find()?.hasUnfinishedPayments]).toEqual([{}, true]);
  });
  afterEach(() => {
    endLocks();
    vi.useRealTimers();
  });

  const ordered = { 'p-1': 48 };

  it('goes, and its lines and remarks are back in the cart', async () => {
    TestBed.inject(OrderNotices).add({ outcome: 'order-twice', numbers: ['CO1100', number] });
    expect(await giveUp(number, '/checkout/payment-method')).toEqual({ page: ['/checkout/payment-method'] });
    expect([find(), server.lines]).toEqual([undefined, ordered]);
    expect(TestBed.inject(OrderNotices).own()).toEqual([]);
    expect(read(selectCartRemarks)).toMatchObject({
      comment: 'Ring twice',
      invoiceType: 'tax',
      preferredDeliveryDate: expect.stringContaining('2027-12-30') as string,
    });
    expect(told()).toEqual({ isBackInCart: true });
    // Whoever goes back to the address later has changed his cart since.
    server.set('p-1', 24);
    expect(await giveUp()).toEqual({ page: ['/checkout'] });
    expect([server.lines, told()]).toEqual([{ 'p-1': 24 }, { isBackInCart: false }]);
  });

  it.each<Fate>(['forbidden', 'refused', 'answer lost'])(
    'comes back also where the server restores no cart of an order that is gone: %s',
    async (fate) => {
      server.fates.set(`PUT orders/${number}/restore`, fate);
      expect(await giveUp()).toEqual({ page: ['/checkout'] });
      expect([find(), server.lines, server.cart.couponCode]).toEqual([undefined, ordered, coupon]);
    },
  );

  it('joins what the cart was filled with meanwhile, with its coupon', async () => {
    server.set('p-2', 20);
    expect(server.cart.couponCode).toBeUndefined();
    expect(await giveUp()).toEqual({ page: ['/checkout'] });
    expect([find(), server.lines]).toEqual([undefined, { ...ordered, 'p-2': 20 }]);
    expect(server.cart.couponCode).toBe(coupon);
  });

  it.each([
    ['all', 48],
    ['some', 24],
  ])(
    'has its lines in the cart once, where %s was ordered again before it was known to be unpaid',
    async (_, quantity) => {
      Object.assign(TestBed.inject(ActivatedRoute).snapshot.params, { orderNumber: number });
      TestBed.createComponent(FailedPaymentPage).destroy();
      await wait();
      expect(find()).toBeDefined();
      server.set('p-1', quantity);
      await wait(minute);
      expect([find(), server.lines]).toEqual([undefined, ordered]);
    },
  );

  it('raises a line by what was ordered, and not by the gift that the line has earned', async () => {
    const { 'p-1': product } = server.state.products;
    if (product) product.shelf.gift = { every: 1, productId: 'p-1' };
    server.set('p-1', 24);
    await giveUp();
    expect(server.lines).toEqual({ 'p-1': 72 });
  });

  it('stays in the cart also where the answer to a change had been lost before', async () => {
    server.fates.set('PUT cart/items', 'answer lost');
    TestBed.inject(Store).dispatch(cartInProgress({ productId: 'p-2', quantity: 6 }));
    await wait();
    server.fates.clear();
    await wait(2000);
    // The server keeps the lines in its cart, which no screen shows any more.
    server.beforeChange = () => server.fates.set('PUT cart/items', 'refused');
    await place();
    await open();
    expect(await giveUp('CO1102')).toEqual({ page: ['/orders'] });
    expect([find('CO1102'), server.lines]).toEqual([undefined, { 'p-2': 6 }]);
    server.beforeChange = undefined;
    server.fates.clear();
    await wait(5000);
    expect(shownAlert()?.key).toBe('payments.back-in-basket');
    expect(server.lines).toEqual({ 'p-2': 6 });
  });

  it.each([0, 15, 25, 35, 45, 55, 65, 75, 85, 95])(
    'goes at the next visit, when the window was closed after %i ms',
    async (ms) => {
      const work = TestBed.inject(OrderReturn).giveUp(number).subscribe();
      await wait(ms);
      work.unsubscribe();
      await open();
      await wait();
      expect([find(), server.lines]).toEqual([undefined, ordered]);
      await open();
      expect(server.lines).toEqual(ordered);
    },
  );

  it.each<[Fate, number]>([
    ['answer lost', 0],
    ['outlasts its gateway', 2000],
    ['outlasts its gateway', 40_000],
  ])('goes also where the request to delete it %s, by %i ms', async (fate, lag) => {
    server.fates.set(`DELETE orders/${number}`, fate);
    server.lag = lag;
    expect(await giveUp()).toEqual({ page: ['/checkout'] });
    expect([find(), server.lines]).toEqual([undefined, ordered]);
  });

  it.each([undefined, 'refused', 'nothing', 'cancelled'] as const)(
    'comes back later, when the cart was not to be had, and the server calls a deleted order %s',
    async (name) => {
      server.state.deletedOrdersAre = name;
      server.fates
        .set(`DELETE orders/${number}`, 'answer lost')
        .set(`PUT orders/${number}/restore`, 'refused')
        .set('PUT cart/items', 'refused');
      expect(await giveUp()).toEqual({ page: ['/orders'] });
      expect([shownAlert()?.key, server.lines]).toEqual(['payments.not-taken-back', {}]);
      server.fates.set(`GET orders/${number}`, 'forbidden');
      await open();
      server.fates.clear();
      await open();
      expect([find()?.status ?? 'Cancelled', server.lines]).toEqual(['Cancelled', ordered]);
      expect(shownAlert()?.key).toBe('payments.back-in-basket');
    },
  );

  it('is taken back later, when the server could not be reached, unless the customer pays it', async () => {
    const lose = () => server.fates.set(`DELETE orders/${number}`, 'unreachable');
    lose();
    expect(await giveUp()).toEqual({ page: ['/orders'] });
    expect(shownAlert()?.key).toBe('payments.not-taken-back');
    const order = find();
    if (order) await TestBed.inject(EarlierPayment).pass(order);
    server.fates.clear();
    await open();
    expect(find()).toBeDefined();

    lose();
    await giveUp();
    server.fates.clear();
    await open();
    expect([find(), server.lines]).toEqual([undefined, ordered]);
    expect(shownAlert()?.key).toBe('payments.back-in-basket');
  });

  it.each([
    ['stays with its payment where he has gone forward again and paid', true, [true, {}]],
    ['goes where no payment is open, whatever the address says', false, [undefined, ordered]],
  ])('%s, before the server hears of it', async (_, hasUnfinishedPayments, end) => {
    const work = TestBed.inject(OrderReturn).giveUp(number).subscribe();
    await wait(15);
    work.unsubscribe();
    expect(localStorage['unfinished-steps']).toContain(number);
    Object.assign(find() ?? {}, { hasUnfinishedPayments });
    await open({}, `/thank-you/${number}/payment-successful?session=1`);
    await wait();
    await open();
    await wait();
    expect([find()?.hasUnfinishedPayments, server.lines]).toEqual(end);
  });

  it.each<[string, Partial<Order>, string[], string | undefined]>([
    ['has been paid', { isPaid: true }, ['/thank-you', number], undefined],
    ['was cancelled', { status: 'Cancelled' }, ['/orders', number], 'payments.cancelled'],
    ['was confirmed meanwhile', { status: 'Confirmed' }, ['/orders'], 'payments.unpaid'],
    [
      'is paid on delivery',
      { paymentHandlingOrderPhase: '', hasPaymentProvider: false },
      ['/orders', number],
      undefined,
    ],
  ])('stays when it %s', async (_, news, page, message) => {
    Object.assign(find() ?? {}, news);
    expect(await giveUp()).toEqual({ page });
    expect(shownAlert()?.key).toBe(message);
    expect([find()?.number, server.lines]).toEqual([number, {}]);
    await open();
    expect(find()).toBeDefined();
  });

  it('is not called unpaid when a part of it has just been paid', async () => {
    await open({ partialPaymentsEnabled: true });
    Object.assign(find() ?? {}, { hasUnfinishedPayments: false, payments: [{ status: 'Paid' }] });
    expect(await giveUp()).toEqual({ page: ['/thank-you', number, 'payment-successful'] });
  });

  it.each<[string, Partial<Order>, number]>([
    ['is awaited', {}, 1],
    ['has been awaited for long', {}, 20],
    ['has charged a card, of which the server has not heard', { hasUnfinishedPayments: false }, 20],
  ])('stays with its payment while that %s', async (_, news, minutes) => {
    const order = Object.assign(find() ?? ({} as Order), news);
    const { hasUnfinishedPayments } = order;
    awaitPayment(order);
    await wait(minutes * minute);
    await giveUp();
    expect([find()?.hasUnfinishedPayments, server.lines]).toEqual([hasUnfinishedPayments, {}]);
  });

  it('stays where its payment cannot be ended', async () => {
    const payments = TestBed.inject(KavApiOrdersService);
    vi.spyOn(payments, 'cancelUnfinishedPayments').mockReturnValue(of(undefined) as never);
    await giveUp();
    expect([find()?.number, server.lines]).toEqual([number, {}]);
  });

  it('stays when it was placed earlier, and its payment ends only where the store allows it', async () => {
    await open({ allowUnfinishedPaymentsProcessing: false });
    const earlier = find('CO1100');
    const begun = { hasUnfinishedPayments: true, payments: [{ status: 'New' as const }] };
    Object.assign(earlier ?? {}, begun);
    expect(await giveUp('CO1100')).toEqual({ page: ['/orders'] });
    expect([earlier?.hasUnfinishedPayments, shownAlert()?.text]).toEqual([true, 'payments.still-open']);

    await open();
    expect(await giveUp('CO1100')).toEqual({ page: ['/orders'] });
    expect([earlier?.hasUnfinishedPayments, shownAlert()?.key]).toEqual([false, 'payments.unpaid']);
  });

  it('of another outlet than the open one leads back to itself, since the list lacks it', async () => {
    localStorage.setItem('outlet-choice', '{"outletId":"out-2"}');
    expect(await giveUp('CO1100')).toEqual({ page: ['/orders', 'CO1100'] });
    expect(shownAlert()?.key).toBe('payments.unpaid');
  });
});
