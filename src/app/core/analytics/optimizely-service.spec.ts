/*
 * Runs the service against a fake testing library on `window` and checks two results: what lands
 * in the page's data object, and what is called on the visitor's context. `start` prepares the
 * library, the deployment's settings and the service, in that order. The mocks are shared by all
 * tests, so their calls are cleared before they are counted.
 */
import { TestBed } from '@angular/core/testing';
import type { CurrentUser } from '#app/api/security/types';
import { Deployment } from '#app/core/config/deployment';
import { startStore } from '../../../testing/store-test-bed';
import { OptimizelyService } from './optimizely-service';

const page = globalThis as { digitalData?: unknown };
const decide = vi.fn(() => ({ enabled: true, ruleKey: 'rule', variationKey: 'b' }));
const setAttribute = vi.fn();
const trackEvent = vi.fn();
const createUserContext = vi.fn(() => ({ decide, setAttribute, trackEvent }));

/**
 * The defaults stand for a deployment with a key and a library that gets ready. A test passes only
 * what differs.
 */
function start({ optimizelySdkKey = 'key', onReady = async () => ({}) } = {}) {
  window.optimizelySdk = { createInstance: () => ({ onReady, createUserContext }) };
  // The script is not inserted. Its load event fires at once, so the service goes on without a
  // network.
  const scripts = vi.spyOn(document.head, 'append').mockImplementation((script) => {
    (script as HTMLScriptElement).dispatchEvent(new Event('load'));
  });
  const settings = { optimizelySdkKey, optimizelyScript: 'https://scripts.example.test/tests.js' };
  startStore({ provide: Deployment, useValue: { read: async () => settings } });
  const service = TestBed.inject(OptimizelyService);
  service.createOptimizely();
  return { service, scripts };
}

beforeEach(() => {
  page.digitalData = { page: {} };
  createUserContext.mockClear();
});

afterEach(() => {
  delete window.optimizelySdk;
  delete page.digitalData;
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('loads nothing without a key, and decides nothing', async () => {
  // An empty key ends the set-up before the script is asked for, so the client stays null.
  const { service, scripts } = start({ optimizelySdkKey: '' });
  await service.reportDecision('main');
  expect(scripts).not.toHaveBeenCalled();
  expect(page.digitalData).toEqual({ page: {} });
});

it('tells the variant of the same visitor each time, on the sign-in page later', async () => {
  vi.useFakeTimers();
  // The tests' page is not a secure one, which alone may keep the cookie.
  document.cookie = 'KAV-Optimizely-EndUserID=visitor;path=/';
  const { service } = start();
  await service.reportDecision('login');
  expect(createUserContext).not.toHaveBeenCalled();
  // The decision on the sign-in page waits exactly 5000 ms. The async variant also lets the
  // promises behind the timer settle.
  await vi.advanceTimersByTimeAsync(5000);
  // The former `page` entry is gone, since a decision replaces the whole object.
  expect(page.digitalData).toEqual({ optimizely_experiment: 'rule', optimizely_variant: 'b' });
  await service.reportDecision('main');
  // On other pages the decision starts at once but is not awaited, so advancing by zero gives its
  // promises time to finish.
  await vi.advanceTimersByTimeAsync(0);
  expect(createUserContext.mock.calls).toEqual([
    ['visitor', expect.objectContaining({ Device: 'desktop', OpCo: 'CZ' })],
    ['visitor', expect.anything()],
  ]);
});

it('leaves the page data alone for other tests, and when the service is not ready', async () => {
  const { service } = start({ onReady: () => Promise.reject(new Error('offline')) });
  // Deciding does not wait for `onReady`, so it works even here. `reportDecision` does wait, and
  // stops at the rejection.
  expect(await service.isOptimizelyEnabled('another_test')).toMatchObject({ variationKey: 'b' });
  await service.reportDecision('main');
  expect(page.digitalData).toEqual({ page: {} });
});

it.each([true, false])('tells of a sign-in whose it was, while the test is on: %s', async (enabled) => {
  trackEvent.mockClear();
  setAttribute.mockClear();
  // Holds for one call, after which the default decision is back.
  decide.mockReturnValueOnce({ enabled, ruleKey: 'rule', variationKey: 'b' });
  const { service } = start();
  // Holds the fields that the sign-in report reads, hence the cast.
  const user = { id: 'u', userType: 'Customer', contact: { outlet: { outerId: 'o-1' } } };
  await service.reportSignIn(user as unknown as CurrentUser);
  const attributes = [
    ['Category', 'Default'],
    ['CompanyID', 'o-1'],
    ['CustomerType', 'Customer'],
  ];
  expect(setAttribute.mock.calls).toEqual(enabled ? attributes : []);
  expect(trackEvent.mock.calls).toEqual(enabled ? [['login']] : []);
});
