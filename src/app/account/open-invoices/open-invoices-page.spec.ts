/*
 * Drives the page through its HTTP requests and reads the rendered result, covering the order of
 * rows, the retry after a double failure and the note about older items. No request is answered by
 * itself: a test flushes what it needs and waits for the page to settle.
 */
import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import { OpenInvoicesPage } from './open-invoices-page';

it('lists what is overdue first, in the order of the server', async () => {
  const { http } = startStore();
  const fixture = TestBed.createComponent(OpenInvoicesPage);
  const item = (invoiceId: string, delay: number) => ({ invoiceId, delay, deadline: '2026-12-01' });
  // Overdue and punctual items alternate, so the test shows both the move to the top and the kept
  // order within each group.
  const results = [item('new', 0), item('late', 3), item('newer', 0), item('later', 40)];
  http.expectOne(({ url }) => url.endsWith('/open-items/search')).flush({ results, totalCount: 4 });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // The number stands first in a row, and the first word leaves out the badge behind it.
  const firstWords = [...element.querySelectorAll('tbody tr')].map(
    (row) => row.textContent?.trim().split(' ')[0],
  );
  expect(firstWords).toEqual(['late', 'later', 'new', 'newer']);
});

it('reads the credit again with the list, where both have failed', async () => {
  const { http } = startStore();
  const fixture = TestBed.createComponent(OpenInvoicesPage);
  const element = fixture.nativeElement as HTMLElement;
  // Fails if there is not exactly one open request with that ending, so it also proves that the
  // retry sent both.
  const answer = async (ending: string, body: object | null, status = 200) => {
    http.expectOne(({ url }) => url.endsWith(ending)).flush(body, { status, statusText: 'So' });
    await fixture.whenStable();
  };
  await answer('/open-items/search', null, 500);
  await answer('/open-items/summary', null, 500);
  expect(element.querySelector('kav-figures')).toBeNull();
  // With both failed, the page hides its own retry, so this button is the list's.
  element.querySelector<HTMLElement>('kav-failed-load button')?.click();
  await answer('/open-items/search', { results: [], totalCount: 0 });
  await answer('/open-items/summary', { payerName: 'Bar One' });
  expect(element.querySelector('kav-figures')?.textContent).toContain('Bar One');
});

// With 120, only 50 rows are there and the note must wait; with 50 it follows the last row, and
// with 0 it stands in the empty list.
it.each([120, 50, 0])('says how to find older items only below the last of %d', async (totalCount) => {
  const { http } = startStore();
  const fixture = TestBed.createComponent(OpenInvoicesPage);
  const results = Array.from({ length: Math.min(50, totalCount) }, (_, index) => ({
    invoiceId: `i-${index}`,
  }));
  http.expectOne(({ url }) => url.endsWith('/open-items/search')).flush({ results, totalCount });
  await fixture.whenStable();
  const { textContent } = fixture.nativeElement as HTMLElement;
  expect(textContent?.includes('open-invoices.older')).toBe(totalCount <= 50);
});
