import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { selectCartRemarks } from '#app/cart/index';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { shownAlert } from '../../testing/shown-alert';
import { read, startStore } from '../../testing/store-test-bed';
import { PaymentRollbackService } from './payment-rollback-service';

const api = '/storefrontapi/kav';
const orderPath = `${api}/orders/CO1`;
const ending = `${api}/orders/payments/cancel-unfinished?orderNumber=CO1`;
const failed = { status: 500, statusText: 'Failed' };
const unknown = { status: 404, statusText: 'Unknown' };

const order = {
  number: 'CO1',
  status: 'Received',
  items: [],
  hasPaymentProvider: true,
  paymentHandlingOrderPhase: 'Checkout',
  comment: 'Ring twice',
  preferredDeliveryDate: { value: '2026-12-30T00:00:00' },
} as unknown as Order;
const begun: Order = { ...order, hasUnfinishedPayments: true };

describe('an order whose payment was given up', () => {
  let http: HttpTestingController;
  let store: Store;
  /** What the browser keeps of the last press. */
  const notePlaced = (...numbers: string[]) =>
    localStorage.setItem('order-records', JSON.stringify({ toBePaid: { userId: 'u-1', numbers } }));
  const giveUp = (target?: string) => TestBed.inject(PaymentRollbackService).giveUp('CO1', target);
  const next = (method: string, url: string) => vi.waitFor(() => http.expectOne({ url, method }));
  const answer = async (method: string, url: string, body: object | null) =>
    (await next(method, url)).flush(body);

  beforeEach(() => {
    ({ http, store } = startStore(provideEffects()));
    store.dispatch(authUserLoginSuccess({ user: { id: 'u-1' } as CurrentUser, homePageUrl: '/' }));
    notePlaced('CO1');
  });

  it('goes back to the basket once its payment has ended, and is gone before its lines return', async () => {
    const ofAnother = JSON.stringify([{ number: 'CO9', userId: 'u-2' }]);
    localStorage.setItem('returning-order', ofAnother);
    const way = giveUp('/checkout/payment-method');
    await answer('GET', orderPath, begun);
    await answer('POST', ending, {});
    await answer('GET', orderPath, order);
    await answer('GET', `${api}/cart`, { items: [] });
    await answer('DELETE', orderPath, {});
    (await next('PUT', `${orderPath}/restore`)).flush(null, failed);
    await answer('PUT', `${orderPath}/restore`, { items: [{}] });
    expect(await way).toEqual({ page: ['/checkout/payment-method'] });
    const { comment, preferredDeliveryDate } = order;
    expect(read(selectCartRemarks)).toMatchObject({
      comment,
      preferredDeliveryDate: preferredDeliveryDate?.value,
    });
    expect(localStorage.getItem('returning-order')).toBe(ofAnother);
    http.verify();
  });

  it.each<[string, Order, string[], string | undefined]>([
    ['was placed earlier', order, ['/orders'], 'payments.unpaid'],
    ['was delivered long ago', { ...order, status: 'Delivered' }, ['/orders'], 'payments.unpaid'],
    ['is paid on delivery', { ...order, hasPaymentProvider: false }, ['/orders', 'CO1'], undefined],
    ['has been paid', { ...order, isPaid: true }, ['/thank-you', 'CO1'], undefined],
    ['was cancelled', { ...order, status: 'Cancelled' }, ['/orders', 'CO1'], 'payments.cancelled'],
  ])('stays where it is when it %s', async (_, answered, page, message) => {
    notePlaced('CO2');
    const way = giveUp();
    await answer('GET', orderPath, answered);
    expect(await way).toEqual({ page });
    expect(shownAlert()?.key).toBe(message);
    http.verify();
  });

  it.each([
    ['its payment cannot be ended', begun, true],
    ['the basket holds something', order, false],
  ])('stays where it is when %s', async (_, answered, isStuck) => {
    const way = giveUp();
    await answer('GET', orderPath, answered);
    if (isStuck) (await next('POST', ending)).flush(null, failed);
    else await answer('GET', `${api}/cart`, { items: [{ id: 'l-1' }] });
    expect(await way).toEqual({ page: ['/orders'] });
    expect(shownAlert()?.key).toBe(isStuck ? 'payments.not-taken-back' : 'payments.unpaid');
    http.verify();
  });

  it('is paid when the payment arrives while it ends', async () => {
    const way = giveUp();
    await answer('GET', orderPath, begun);
    await answer('POST', ending, {});
    await answer('GET', orderPath, { ...begun, isPaid: true });
    expect(await way).toEqual({ page: ['/thank-you', 'CO1'] });
    http.verify();
  });

  it.each<[string, object | null, object[], boolean]>([
    ['has its lines again at the next visit, when the window was closed in between', null, [], true],
    ['leaves a new basket as it is', null, [{ id: 'l-1' }], false],
    ['stays when it never went', order, [], false],
  ])('%s', async (_, left, items, isRestored) => {
    localStorage.setItem('returning-order', JSON.stringify({ number: 'CO1', userId: 'u-1' }));
    const way = giveUp();
    await answer('GET', `${api}/cart`, { items });
    const asked = await next('GET', orderPath);
    if (left) asked.flush(left);
    else asked.flush(null, unknown);
    if (isRestored) await answer('PUT', `${orderPath}/restore`, { items: [{}] });
    const again = await next('GET', orderPath);
    expect(localStorage.getItem('returning-order')).toBeNull();
    again.flush(null, unknown);
    expect(await way).toEqual({ page: ['/checkout'] });
    http.verify();
  });
});
