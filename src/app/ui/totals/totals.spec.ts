/*
 * Renders the sample and compares the text of its rows, which also fixes that a note precedes its
 * amount.
 */
import { TestBed } from '@angular/core/testing';
import { TotalsExample } from './totals.example';

it('names each amount, and puts what it was before what it is', async () => {
  const fixture = TestBed.createComponent(TotalsExample);
  await fixture.whenStable();
  // The divider above the total is hidden from screen readers and left out here.
  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll('tr:not([aria-hidden])')];
  expect(rows.map((row) => row.textContent?.replace(/\s+/g, ' ').trim())).toEqual([
    'Subtotal €550.60',
    'Promotions −€9.44',
    'Deposit Back when you return the crates €90.10',
    'Total €640.70 €631.26',
  ]);
});
