import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Order } from '#app/api/orders/types';
import { shownAlert } from '../../testing/shown-alert';
import { startStore } from '../../testing/store-test-bed';
import { PaymentRollbackService } from './payment-rollback-service';

const orderPath = '/storefrontapi/kav/orders/CO1';
const onDelivery = { number: 'CO1', items: [] } as unknown as Order;
const unpaid: Order = { ...onDelivery, hasUnfinishedPayments: true };
const failed = { status: 500, statusText: 'Failed' };

describe('taking back an order whose payment has failed', () => {
  let http: HttpTestingController;
  const rollback = () => TestBed.inject(PaymentRollbackService);
  const next = (url: string, method: string) => vi.waitFor(() => http.expectOne({ url, method }));

  beforeEach(() => {
    ({ http } = startStore(provideEffects()));
  });

  it.each<[string, Order, string]>([
    ['is marked as paid', { ...unpaid, isPaid: true }, '/thank-you'],
    ['has a payment that arrived', { ...unpaid, payments: [{ status: 'Paid' }] }, '/thank-you'],
    ['is paid on delivery', onDelivery, '/orders'],
  ])('never touches one that %s, whatever a link says', async (_, order, page) => {
    const way = rollback().takeBack('CO1');
    (await next(orderPath, 'GET')).flush(order);
    expect(await way).toEqual({ page: [page, 'CO1'] });
    http.verify();
  });

  it('keeps the order while its lines are not back in the cart, and says so', async () => {
    const way = rollback().takeBack('CO1');
    (await next(orderPath, 'GET')).flush(unpaid);
    (await next(`${orderPath}/restore`, 'PUT')).flush(null, failed);
    expect(await way).toEqual({ page: ['/orders'], keepsCart: true });
    expect(shownAlert()?.key).toBe('payments.not-taken-back');
    http.expectNone({ url: orderPath, method: 'DELETE' });
  });

  it.each([
    ['deletes the order', false, [{}], '/checkout/payment-method'],
    ['keeps it for a provider who names no page', true, [{}], '/checkout/payment-method'],
    ['goes home with an empty cart', false, [], '/'],
  ])('%s and returns to the right page', async (_, keepsOrder, items, page) => {
    const way = rollback().takeBack('CO1', '/checkout/payment-method', keepsOrder);
    (await next(orderPath, 'GET')).flush(unpaid);
    (await next(`${orderPath}/restore`, 'PUT')).flush({ items });
    if (!keepsOrder) (await next(orderPath, 'DELETE')).flush({});
    expect(await way).toEqual({ page: [page], keepsCart: true });
    http.verify();
  });

  it('leaves an order that was placed long ago where it is, and ends its half-done payments only', async () => {
    const way = rollback().rollBackOrder(unpaid);
    const url = '/storefrontapi/kav/orders/payments/cancel-unfinished?orderNumber=CO1';
    (await next(url, 'POST')).flush({});
    expect(await way).toEqual({ page: ['/orders'] });
    http.verify();
  });
});
