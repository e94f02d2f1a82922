/*
 * Opens the order page for out-1 on a fake server that turns the customer's contact to out-2 just
 * before a change. The tests then check which outlet an order or a quantity reaches, and which
 * notice the customer gets.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { FaultyServer } from '../../testing/faulty-server';
import { openOrderPage, press, wait } from '../../testing/order-page';
import { read } from '../../testing/store-test-bed';
import { OrderNotices } from './order-record/order-notices';
import { cartInProgress } from './store/actions';
import { cartCreateOrder } from './store/checkout-actions';
import { selectCartPending } from './store/selectors';

describe('the cart of an outlet, while another device turns the server to the next one', () => {
  let server: FaultyServer;
  const told = () => TestBed.inject(OrderNotices).own();
  // The newest order comes first: after two orders the list reads out-1, out-2, though out-2's was
  // placed earlier.
  const placedFor = () => server.state.orders.slice(0, server.placed).map(({ outletId }) => outletId);

  beforeEach(async () => {
    vi.useFakeTimers();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new FaultyServer();
    // A copy, so that ordering one outlet's cart leaves the lines of the other.
    server.state.carts['out-2/store-1'] = structuredClone(server.cart);
    await openOrderPage(server);
    TestBed.inject(OutletChoice).confirm('out-1').subscribe();
    await wait();
    const { contact } = server.state.accounts.find(({ user }) => user.userName === 'customer')?.user ?? {};
    // Removes itself on its first call, so the outlet turns once and the second press can order
    // for out-1.
    server.beforeChange = () => {
      server.beforeChange = undefined;
      if (contact) contact.outlet = contact.outlets?.find(({ id }) => id === 'out-2');
    };
  });
  afterEach(() => vi.useRealTimers());

  it('stays as it is when its order has gone there, and its customer hears of that', async () => {
    TestBed.inject(Store).dispatch(cartCreateOrder());
    expect(await press()).toBeNull();
    expect(read(selectCartPending)).toBe(false);
    expect(told()).toMatchObject([{ outcome: 'order-elsewhere', numbers: ['CO1101'], outlet: 'Bar Two' }]);
    // The order went to out-2, and the 48 pieces are still there to be ordered by the next press.
    expect([placedFor(), server.lines]).toEqual([['out-2'], { 'p-1': 48 }]);
    expect(await press()).toMatchObject({ succeeded: true });
    expect([placedFor(), server.lines]).toEqual([['out-1', 'out-2'], {}]);
  });

  it('gets a change that has gone there', async () => {
    TestBed.inject(Store).dispatch(cartInProgress({ productId: 'p-1', quantity: 72 }));
    await wait(3000);
    // The 72 replaces the 48 from the start; added to it, the line would hold 120.
    expect(server.lines).toEqual({ 'p-1': 72 });
    expect(told()).toMatchObject([{ outcome: 'basket-elsewhere', outlet: 'Bar Two' }]);
  });
});
