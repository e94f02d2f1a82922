/*
 * Renders the example page to check roles, buttons and advice, and the failed load alone to check
 * its retries. The connection state comes from the shared contact service, which each test reaches
 * through the injector or through a window event.
 */
import { outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ServerContact } from '#app/core/http/server-contact';
import { EmptyStateExample } from './empty-state.example';
import { FailedLoad } from './failed-load';

it('interrupts a screen reader only when something has failed, and offers the way on', async () => {
  const fixture = TestBed.createComponent(EmptyStateExample);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  const alerts = [...page.querySelectorAll('[role=alert]')].map(
    (alert) => alert.querySelector('h2')?.textContent,
  );
  expect(alerts).toEqual(['Prices did not arrive']);
  expect(page.querySelectorAll('button')).toHaveLength(2);
  // Angular also writes a static title to the host element as an attribute, which browsers would
  // show as a tooltip.
  expect(page.querySelectorAll('[title]')).toHaveLength(0);
});

it.each([true, false])(
  'speaks of the connection only where the server has not answered: %s',
  async (isLost) => {
    // Must be set before the component is created, which reads it only once.
    TestBed.inject(ServerContact).isLost = isLost;
    const fixture = TestBed.createComponent(EmptyStateExample);
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent.includes('ui.check-connection')).toBe(isLost);
  },
);

it('tries again with the network, and soon after, since the first request may be lost, too', () => {
  vi.useFakeTimers();
  const tryAgain = vi.fn();
  const show = () => TestBed.createComponent(FailedLoad, { bindings: [outputBinding('tryAgain', tryAgain)] });
  const first = show();
  window.dispatchEvent(new Event('online'));
  expect(tryAgain).toHaveBeenCalledTimes(1);
  // Once destroyed it no longer listens, so the later calls come from the second component alone.
  first.destroy();
  show();
  // The second component was created after the event and still hears of it within three seconds.
  vi.advanceTimersByTime(3000);
  expect(tryAgain).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(60_000);
  expect(tryAgain).toHaveBeenCalledTimes(3);
  vi.useRealTimers();
});
