/*
 * Checks when a failed load is retried without the user, when it waits for a press, and when
 * working offline is offered. `fetch` stands for the look at the server, and a mocked clock or
 * fake timers stand for the time that passes. Failures enter by `offerRetry`, `load` or
 * `watchStart`, and `hasFailed` tells whether a retry is waiting.
 */
import { TestBed } from '@angular/core/testing';
import { UserType } from '#app/api/security/types';
import { FeatureName } from '#app/core/config/feature-name';
import { LoadFailureService } from './load-failure-service';

// `stood` is the time from the noted page to the failure, and 60,000 ms are needed for a try
// without a press: 3,600,000 passes, 30,000 doesn't. Without it no page is noted, the start of its
// standing stays at Infinity, and the difference falls below any limit.
it.each([
  ['tries alone after a release', { stood: 3_600_000, isServerThere: true }, 1],
  ['asks the user where the server stays away', { stood: 3_600_000, isServerThere: false }, 0],
  ['asks the user on a fresh page, which has the release', { stood: 30_000, isServerThere: true }, 0],
  ['asks the user on a slow first page, which would load for ever', { isServerThere: true }, 0],
])('%s', async (_, { stood, isServerThere }: { stood?: number; isServerThere: boolean }, tries) => {
  const now = vi.spyOn(performance, 'now').mockReturnValue(0);
  // A 503 is an answer, but not an `ok` one, so the server counts as away.
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(null, { status: isServerThere ? 200 : 503 }));
  const loadFailure = TestBed.inject(LoadFailureService);
  const retry = vi.fn<() => void>();
  if (stood) loadFailure.notePage();
  now.mockReturnValue(stood ?? 3_600_000);
  loadFailure.offerRetry(retry);
  await loadFailure.tryAlone();
  expect(retry).toHaveBeenCalledTimes(tries);
  expect(loadFailure.hasFailed()).toBe(!tries);
  vi.restoreAllMocks();
});

// Looks happen at 0, 3000 and 6000 ms. With three of them the clock stops at 8000, and the next
// look, at 9000, finds the server. With one it stops at 2000, and the press goes on before the
// second look.
it.each([
  ['by itself once the server can be reached again', 3, () => undefined],
  ['at a press of the user', 1, (loadFailure: LoadFailureService) => loadFailure.tryAgain()],
])('loads code once more %s, and says meanwhile that it cannot be reached', async (_, looks, press) => {
  vi.useFakeTimers();
  const look = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
  const loadFailure = TestBed.inject(LoadFailureService);
  // Only the first call fails; the second falls back to the function given, which brings the code.
  const code = vi.fn(() => Promise.resolve('code')).mockRejectedValueOnce(new TypeError('Failed to import'));
  const loaded = loadFailure.load(code);
  await vi.advanceTimersByTimeAsync(looks * 3000 - 1000);
  expect([loadFailure.hasFailed(), code.mock.calls.length]).toEqual([true, 1]);
  void press(loadFailure);
  look.mockResolvedValue(new Response(null));
  await vi.advanceTimersByTimeAsync(3000);
  expect([await loaded, loadFailure.hasFailed(), code.mock.calls.length]).toEqual(['code', false, 2]);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('says so where the pages load and the start goes on without a word, but not to whoever has a page', async () => {
  vi.useFakeTimers();
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(null));
  const loadFailure = TestBed.inject(LoadFailureService);
  loadFailure.watchStart();
  // The look at 10,000 ms gets an answer, so nothing is said yet. The second timer, at 25,000 ms,
  // no longer asks the server and offers the retry.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(loadFailure.hasFailed()).toBe(false);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(loadFailure.hasFailed()).toBe(true);
  loadFailure.notePage();
  expect(loadFailure.hasFailed()).toBe(false);

  // A page has been noted by now, so both timers find nobody waiting.
  loadFailure.watchStart();
  localStorage.setItem('bearer_token', '{}');
  await vi.advanceTimersByTimeAsync(30_000);
  expect(loadFailure.hasFailed()).toBe(false);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('tries again by itself once the device has a network, but for what the user may be at by then', () => {
  const loadFailure = TestBed.inject(LoadFailureService);
  const retry = vi.fn<() => void>();
  const comeOnline = () => {
    loadFailure.offerRetry(retry);
    window.dispatchEvent(new Event('online'));
  };
  comeOnline();
  expect([retry.mock.calls.length, loadFailure.hasFailed()]).toEqual([1, false]);
  // Once the start is over, the event no longer runs the waiting retries: the count stays at 1 and
  // the failure stays on show.
  loadFailure.noteStart();
  comeOnline();
  expect([retry.mock.calls.length, loadFailure.hasFailed()]).toEqual([1, true]);
});

it.each([
  ['a customer', '{}', UserType.Customer, true],
  ['a van sales man, who has a list of what to bring', '{}', UserType.VanSalesMan, true],
  ['no distributor, who has next to nothing without the server', '{}', UserType.Distributor, false],
  ['nobody whose session has run out', null, UserType.Customer, false],
])('offers to work offline to %s', (_, token, userType, isOffered) => {
  const features = [{ name: FeatureName.Pwa, isActive: true }];
  localStorage.setItem('last-settings', JSON.stringify({ features }));
  localStorage.setItem('last-user', JSON.stringify({ user: { userType } }));
  if (token) localStorage.setItem('bearer_token', token);
  vi.stubGlobal('navigator', { serviceWorker: {} });
  const loadFailure = TestBed.inject(LoadFailureService);
  // Offline work is offered only while a retry waits and the start isn't over, so each row needs
  // this failure first.
  loadFailure.offerRetry(() => undefined);
  expect(loadFailure.canWorkOffline()).toBe(isOffered);
  vi.unstubAllGlobals();
});
