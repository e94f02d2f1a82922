/*
 * Drives OrderService through faked HTTP answers where a cancellation or an edit does not tell the
 * whole story. After a refused or lost cancellation the service has to read the order again, and
 * the tests answer that second request too. The edit shows that payments survive an answer without
 * them.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { defer, NEVER } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { Attendance } from '#app/core/inactivity/attendance';
import { startStore } from '../../testing/store-test-bed';
import { OrderService } from './order-service';

const orders = '/storefrontapi/kav/orders';
const order = { id: 'o-1', number: 'CO1', status: 'Received' } as Order;
/**
 * It arrives as a successful HTTP answer; only the body says no, and cancelOrder turns that into
 * an error.
 */
const refused = { succeeded: false, errors: ['Too late'] };

describe('cancelling an order', () => {
  let http: HttpTestingController;
  const answered = vi.fn();

  beforeEach(() => {
    // The service waits between two looks at the order, and the test moves that time on by itself.
    vi.useFakeTimers();
    answered.mockClear();
    ({ http } = startStore());
    TestBed.inject(OrderService).cancelOrder(order).subscribe(answered);
    // The browser sends it twice where the connection is cut.
    http.expectOne(`${orders}/o-1/canceled`).flush(refused);
  });
  afterEach(() => vi.useRealTimers());

  // An order found Cancelled makes a success of the refusal. One still Received lets the refusal
  // through, as a value with its errors and not as a thrown error.
  it.each([
    ['Cancelled', { succeeded: true }],
    ['Received', refused],
  ])('takes no refusal for a no before it has seen the order, which is %s', async (status, answer) => {
    // A look that fails decides nothing: the caller hears nothing yet, and the order is asked for
    // again within 1500 ms.
    http.expectOne(`${orders}/CO1`).error(new ProgressEvent('offline'));
    expect(answered).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1500);
    http.expectOne(`${orders}/CO1`).flush({ ...order, status });
    expect(answered).toHaveBeenCalledExactlyOnceWith(answer);
  });
});

it('covers no page while it looks what has become of a cancellation', () => {
  const { http } = startStore();
  const attendance = TestBed.inject(Attendance);
  const looks: boolean[] = [];
  // With defer the flag is read when the look is subscribed to, not when it is built. NEVER keeps
  // that look open, so there is just one entry.
  const look = defer(() => {
    looks.push(attendance.isUnasked);
    return NEVER;
  });
  vi.spyOn(TestBed.inject(KavApiOrdersService), 'getOrderNow').mockReturnValue(look);
  TestBed.inject(OrderService).cancelOrder(order).subscribe();
  http.expectOne(`${orders}/o-1/canceled`).error(new ProgressEvent('lost'));
  expect(looks).toEqual([true]);
});

it('counts an order as paid once its customer has left no more in it than he has paid for', () => {
  const { http } = startStore();
  const edited = vi.fn();
  const partPaid = { ...order, total: 900, paidTotal: 500, payments: [{ status: 'Paid' }] } as Order;
  TestBed.inject(OrderService).editOrder(partPaid, { saveOrder: true, items: [] }).subscribe(edited);
  // The answer has neither payments nor paidTotal. They are taken from the order before the edit,
  // and 500 paid covers the new total of 400.
  http.expectOne(`${orders}/o-1/edit`).flush({ ...order, total: 400, items: [] });
  expect(edited).toHaveBeenCalledWith(
    expect.objectContaining({ isPaymentPaid: true, paidTotal: 500, total: 400 }),
  );
});
