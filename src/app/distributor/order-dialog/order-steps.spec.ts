/*
 * Runs the steps of OrderSteps against a fake server and looks at what they send and what they
 * make of the answer. Most tests go through start, which answers the first look at the order and
 * tells whether the step then went out. The others drive keepDelivered, confirmChanged and cancel
 * by hand, up to the reply. Requests have to be answered in the order in which the step makes
 * them, as a later one does not exist before the earlier one is settled.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, type Observable } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { OrderSteps, type Step } from './order-steps';
import { DistributorEditor } from './portal-editor';

const beer = { id: 'l1', productId: 'beer', sku: '1', quantity: 3, deliveredQuantity: 3 };
const seen = { id: 'o1', number: 'CO1', status: 'New Order', items: [beer] } as unknown as Order;
/**
 * Makes the wanted order one with 2 of the 3 handed over, so for confirmDelivery handedOver(2) is
 * its own result and handedOver(3) is somebody else's.
 */
const received = {
  isDeliveredInFull: false,
  items: [{ productId: 'beer', isGift: false, quantity: 2 }],
};
const handedOver = (deliveredQuantity: number) => [{ ...beer, deliveredQuantity }];

/**
 * The keys double as test names and as the type Name, so a step added here also goes through the
 * tests that are run for each name.
 */
const steps = {
  confirm: (asked: OrderSteps) => asked.confirm(seen, '2027-01-04T00:00:00.000Z'),
  reject: (asked: OrderSteps) => asked.reject(seen, 'late'),
  cancel: (asked: OrderSteps) => asked.cancel(seen, 'late|broken'),
  dispatch: (asked: OrderSteps) => asked.dispatch(seen),
  deliver: (asked: OrderSteps) => asked.deliver(seen),
  confirmDelivery: (asked: OrderSteps) => asked.confirmDelivery(seen, received),
} satisfies Record<string, (asked: OrderSteps) => Observable<Step>>;

type Name = keyof typeof steps;

function start() {
  const { http } = startStore();
  /** Takes a step with an order that is like this by now. Gives what becomes of the step; null once it is sent. */
  return async (name: Name, now: object | null): Promise<Step | null> => {
    // Subscribes at once, so that the look is already under way when the next line expects it.
    const step = firstValueFrom(steps[name](TestBed.inject(OrderSteps)));
    const look = http.expectOne({ method: 'GET', url: '/storefrontapi/kav/distributor/orders/o1' });
    // With null the look fails with 403, and the step goes on with the order as its user has read
    // it.
    look.flush(now && { ...seen, ...now }, now ? undefined : { status: 403, statusText: 'No' });
    // A step that was sent is left unanswered, so its promise would not settle: null is given
    // instead of waiting for it. Matching also takes the request off the controller, so a second
    // call in the same test starts afresh.
    return http.match(({ method }) => method !== 'GET').length ? null : step;
  };
}

describe.each(Object.keys(steps) as Name[])('the step "%s"', (name) => {
  it('goes out for the order that its user has read, and for no other', async () => {
    const take = start();
    expect(await take(name, {})).toBeNull();
    expect(await take(name, { items: handedOver(1) })).toMatchObject({ hasChanged: true });
    expect(await take(name, { status: 'Saved' })).toMatchObject({ hasMovedOn: true });
  });

  it('goes out where its user may not look at a single order', async () => {
    expect(await start()(name, null)).toBeNull();
  });

  // Only these two use isChangedOrPaid. For the others the step is sent, take gives null, and that
  // counts as not changed.
  it('minds that the order was paid only where that is taken back', async () => {
    const takesBack = name === 'reject' || name === 'cancel';
    expect((await start()(name, { isPaid: true }))?.hasChanged ?? false).toBe(takesBack);
  });
});

// Both states have the status that the step aims at. What differs is the reason or the quantity: a
// cancelled order without 'late|broken' was cancelled by somebody else.
it.each<[Name, object, object]>([
  ['confirm', { status: 'Confirmed' }, { status: 'Confirmed', items: handedOver(1) }],
  [
    'reject',
    { status: 'Cancelled', distributorRejectionReason: 'late' },
    { status: 'Cancelled', distributorRejectionReason: 'other' },
  ],
  ['cancel', { status: 'Cancelled', kavOrderRejectionReason: ['late', 'broken'] }, { status: 'Cancelled' }],
  [
    'confirmDelivery',
    { status: 'Delivered', items: handedOver(2) },
    { status: 'Delivered', items: handedOver(3) },
  ],
])('tells what an earlier press of "%s" has done from what others have done', async (name, own, others) => {
  const take = start();
  expect((await take(name, own))?.hasMovedOn ?? false).toBe(false);
  expect(await take(name, others)).toMatchObject({ hasMovedOn: true });
});

it('lets a van sales man go on with what the office has sent on its way since', async () => {
  const take = start();
  const status = 'On the way';
  expect(await take('deliver', { status })).toBeNull();
  expect(await take('deliver', { status, items: handedOver(1) })).toMatchObject({ hasChanged: true });

  const order = { ...seen, items: handedOver(2) } as Order;
  const now = { ...seen, status, isPaid: true } as Order;
  // What was read just now is passed along, so no look comes first and the PUT is the only
  // request. The result joins the user's 2 handed over with the status and payment from now.
  const kept = firstValueFrom(TestBed.inject(OrderSteps).keepDelivered(seen, { order, lines: [], now }));
  TestBed.inject(HttpTestingController).expectOne({ method: 'PUT' }).flush({});
  expect(await kept).toMatchObject({ order: { status, isPaid: true, items: handedOver(2) } });
});

// The order looks as wanted before the step as well, so its looks can't prove that an earlier
// press arrived. Taking it for done would skip the PUT, and the test would fail where it expects
// one.
it.each(['New Order', 'On the way'])(
  'sends also a step after which the order looks as before: %s',
  async (status) => {
    const { http } = startStore();
    // 0 stands for all of it, until somebody says how much he has handed over.
    const read = { ...seen, items: handedOver(0) } as Order;
    const changed = { order: seen, lines: [], now: { ...read, status } as Order };
    const kept = firstValueFrom(TestBed.inject(OrderSteps).keepDelivered(read, changed));
    http.expectOne({ method: 'PUT' }).flush({});
    expect(await kept).toMatchObject({ order: { ...seen, status } });
  },
);

it('finds that an order has moved on also where it is confirmed with changes, and its customer has taken it back', async () => {
  const { http } = startStore();
  const lose = (method: string) =>
    http.expectOne({ method }).flush(null, { status: 404, statusText: 'Gone' });
  // This look gets a 404 and still yields an order, which serves as now below.
  const reading = firstValueFrom(TestBed.inject(DistributorEditor).read(seen));
  lose('GET');
  const changed = { lines: [], now: await reading, order: { ...seen, items: handedOver(2) } as Order };
  const step = TestBed.inject(OrderSteps).confirmChanged(seen, changed, { deliveryDate: null });
  const confirmed = firstValueFrom(step);
  // The GET follows only once the PUT has failed. Its own 404 is what ends in a null order that
  // has moved on.
  for (const method of ['PUT', 'GET']) lose(method);
  expect(await confirmed).toEqual({ order: null, hasMovedOn: true });
});

// Without a reply the step falls back on the order it wanted, with 'late|broken' split into two
// reasons.
it('has cancelled an order also where the server answers with nothing', async () => {
  const { http } = startStore();
  const step = firstValueFrom(steps.cancel(TestBed.inject(OrderSteps)));
  http.expectOne({ method: 'GET' }).flush(seen);
  http.expectOne({ method: 'POST' }).flush(null);
  const order = { status: 'Cancelled', kavOrderRejectionReason: ['late', 'broken'] };
  expect(await step).toMatchObject({ order });
});
