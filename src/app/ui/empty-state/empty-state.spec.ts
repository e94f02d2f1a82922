import { TestBed } from '@angular/core/testing';
import { EmptyStateExample } from './empty-state.example';

it('interrupts a screen reader only when something has failed, and offers the way on', async () => {
  const fixture = TestBed.createComponent(EmptyStateExample);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  const alerts = [...page.querySelectorAll('[role=alert]')].map(
    (alert) => alert.querySelector('h2')?.textContent,
  );
  expect(alerts).toEqual(['Prices did not arrive']);
  expect(page.querySelectorAll('button')).toHaveLength(2);
  expect(page.querySelectorAll('[title]')).toHaveLength(0);
});
