/*
 * Runs the payment watcher on fake time and a mocked backend. Every answer of a case serves
 * exactly one request, and ten seconds then pass to bring about the next one, if any is due.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { injectPaymentNews } from './payment-news';

const listed = { id: 'o1', total: 500, hasPaymentProvider: true, items: [] } as unknown as Order;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it.each<[string, answers: (object | number)[], isPaid: boolean]>([
  [
    'until it is paid, also after a failure and while a card payment is under way',
    [{}, 500, { payments: [{ status: 'Authorized' }] }, { isPaid: true }],
    true,
  ],
  ['once where its user may not', [403], false],
])('looks at an open order %s', (_, answers, isPaid) => {
  const { http } = startStore();
  const news = TestBed.runInInjectionContext(() => injectPaymentNews(signal(listed)));
  // Runs the effect by which toObservable() passes the order on. The first look then waits for a
  // timer of zero milliseconds.
  TestBed.tick();
  vi.advanceTimersByTime(0);
  for (const answer of answers) {
    const look = http.expectOne('/storefrontapi/kav/distributor/orders/o1');
    if (typeof answer === 'number') look.flush('', { status: answer, statusText: 'No' });
    else look.flush({ ...listed, ...answer });
    vi.advanceTimersByTime(10_000);
  }
  // Ten seconds have passed since the last answer, so one look too many would be open by now and
  // fail here.
  http.verify();
  expect(Boolean(news().isPaid)).toBe(isPaid);
});
