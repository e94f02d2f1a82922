/*
 * Checks that the queue takes turns with other tabs and stops after a sign-out. A lock requested
 * by hand under the queue's own name, kav-cart, plays the other tab, and removing the token from
 * localStorage plays its sign-out.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { endLocks, startLocks } from '../../testing/browser-locks';
import { startStore } from '../../testing/store-test-bed';
import { CartQueue } from './cart-queue';

it.each([
  ['sends what has waited for another tab', false, ['cart']],
  ['sends nothing once that tab has signed out', true, []],
])('%s', async (_, signsOut, expected) => {
  startLocks();
  localStorage.setItem(StorageKey.bearerToken, '{}');
  startStore();
  let leave = () => undefined as void;
  const otherTab = new Promise<void>((resolve) => (leave = resolve));
  // Requested before the queue sends, so the queue has to wait until leave() is called.
  void navigator.locks.request('kav-cart', { signal: new AbortController().signal }, () => otherTab);
  const sent: string[] = [];
  // A turn that is dropped completes without an answer, so this promise ends in both cases.
  const end = new Promise<void>((complete) =>
    TestBed.inject(CartQueue)
      .send(of('cart'))
      .subscribe({ next: (request) => sent.push(request), complete }),
  );
  // The queue noted the session when send was subscribed to; it looks for the token again when its
  // turn begins.
  if (signsOut) localStorage.removeItem(StorageKey.bearerToken);
  leave();
  await end;
  expect(sent).toEqual(expected);
  localStorage.clear();
  endLocks();
});

it('lets no other tab begin before that can read what this one has written', async () => {
  vi.useFakeTimers();
  startLocks();
  startStore();
  const isDone = vi.fn();
  const otherTab = vi.fn(() => Promise.resolve());
  TestBed.inject(CartQueue).send(of('cart')).subscribe(isDone);
  void navigator.locks.request('kav-cart', {}, otherTab);
  // After 40 ms the answer has arrived, but the lock is still held; 60 ms later the other tab has
  // it.
  await vi.advanceTimersByTimeAsync(40);
  expect([isDone.mock.calls.length, otherTab.mock.calls.length]).toEqual([1, 0]);
  await vi.advanceTimersByTimeAsync(60);
  expect(otherTab).toHaveBeenCalledOnce();
  endLocks();
  vi.useRealTimers();
});

it('sends nothing before it hears that another tab has signed out', () => {
  localStorage.setItem(StorageKey.bearerToken, '{}');
  startStore();
  const queue = TestBed.inject(CartQueue);
  const sent: string[] = [];
  const send = (request: string) => queue.send(of(request)).subscribe((answer) => sent.push(answer));
  // Sent with the token in place, so that the queue remembers a session. Without one, a missing
  // token would stop nothing.
  send('before');
  localStorage.removeItem(StorageKey.bearerToken);
  send('after');
  expect(sent).toEqual(['before']);
  localStorage.clear();
});
