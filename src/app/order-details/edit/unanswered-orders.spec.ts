/*
 * Checks what ends the time in which an order counts as unanswered: the result of its own request,
 * the two-minute limit, or an action in the store. The first two tests use UnansweredOrders
 * directly, the third goes through OrderAnswers, which marks the order in the same shared service.
 * Two orders take part, so that each end can be shown to concern one of them.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of, Subject } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { OrderService, updateOrder } from '#app/order-history/index';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { OrderAnswers } from '../order-answers';
import { UnansweredOrders } from './unanswered-orders';

const [first, second] = ['o1', 'o2'].map((id) => ({ id, number: id }) as Order) as [Order, Order];

it('sends one step of an order at a time, whatever becomes of the others', async () => {
  startStore();
  const unanswered = TestBed.inject(UnansweredOrders);
  const answer = new Subject<string>();
  // Not awaited: send marks the order before its first await, so the next line already meets it as
  // unanswered.
  const sent = unanswered.send(first, answer);
  expect(await unanswered.send(first, of('twice'))).toBeNull();
  expect(await unanswered.send(second, of('other'))).toBe('other');
  expect([first, second].map((order) => unanswered.has(order))).toEqual([true, false]);
  // The failure is caught inside send, so the promise gives null instead of rejecting, and the
  // mark is gone by then.
  answer.error(new Error('lost'));
  expect([await sent, unanswered.has(first), shownAlert()?.type]).toEqual([null, false, 'error']);
  // A new step clears the alert that the failed one left under this order's name.
  unanswered.add(first);
  expect(shownAlert()).toBeNull();
});

it('waits two minutes for an answer at most, and then for that of the next step', () => {
  // Comes before add, which sets its timer at once; a real one would not move with
  // advanceTimersByTime.
  vi.useFakeTimers();
  startStore();
  const unanswered = TestBed.inject(UnansweredOrders);
  const noteLate = unanswered.add(first);
  vi.advanceTimersByTime(119_000);
  expect(unanswered.has(first)).toBe(true);
  vi.advanceTimersByTime(1000);
  expect(unanswered.has(first)).toBe(false);
  void unanswered.send(first, NEVER);
  // The first step ends after its time was up. Groups are told apart by identity, not by order id,
  // so the mark of the second step stays.
  noteLate();
  expect(unanswered.has(first)).toBe(true);
  vi.useRealTimers();
});

it('takes news of the order or a sign-out for the end of an answer about a delivery, not news of another order', () => {
  // The order is never read, so no answer is dispatched and only the actions below can end the
  // wait.
  const { store } = startStore({ provide: OrderService, useValue: { getOrderNow: () => NEVER } });
  const unanswered = TestBed.inject(UnansweredOrders);
  for (const end of [updateOrder(first), authUserLogout()]) {
    TestBed.inject(OrderAnswers).answer(first, updateOrder(first));
    store.dispatch(updateOrder(second));
    expect(unanswered.has(first)).toBe(true);
    store.dispatch(end);
    expect(unanswered.has(first)).toBe(false);
  }
});
