/*
 * Checks two pure outcomes: how many days TrackingDates finds left until an end date, and what
 * mechanicsOf makes of the details of a promotion. The first needs the store, the translations and
 * a fixed clock; the second is a plain call on one object that later checks vary by spreading it.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import type { OffInvoicePromotionDetails } from '#app/api/marketing/off-invoice';
import { startStore } from '../../../testing/store-test-bed';
import { mechanicsOf } from './mechanics';
import { TrackingDates } from './tracking-dates';

it.each([
  ['2026-03-31T00:00:00Z', 12],
  ['2026-03-19T00:00:00Z', 0],
  ['2026-03-18T00:00:00Z', 0],
])('until %s, %d days are left', (end, days) => {
  // Months count from zero, so this is 19 March, half an hour before midnight local time. Whole
  // dates are expected to count, 31 - 19 = 12, and an end on the day before gives 0, not -1.
  vi.useFakeTimers({ now: new Date(2026, 2, 19, 23, 30) });
  startStore();
  const texts = { shared: { 'promotion-mechanics': { 'ends-in': '{{ count }}' } } };
  TestBed.inject(TranslateService).setTranslation('en', texts);
  expect(TestBed.inject(TrackingDates).endsOn(end)).toBe(String(days));
  vi.useRealTimers();
});

it('shows all steps of an open promotion, or the one that the outlet is bound to', () => {
  const details: OffInvoicePromotionDetails = {
    desc: '<script>Buy</script> 10',
    type: 'Regular',
    enrollment: 'no',
    slabDetails: [{ slabCode: 'S'.repeat(40), slabDescription: 'First::Second' }, { slabCode: 'S2' }],
    slabCode: 'S9',
    payments: { status: 'APPROVED' },
  };
  const open = mechanicsOf(details);
  expect(open).toMatchObject({ name: 'Buy 10', isPaid: true });
  expect(open.slabs).toEqual([
    { code: 'S'.repeat(32), description: 'First<br><br>Second' },
    { code: 'S2', description: '' },
  ]);
  // An enrolled promotion shows only its own slabCode, S9, even though slabDetails has no such
  // entry.
  expect(mechanicsOf({ ...details, enrollment: 'YES' }).slabs.map(({ code }) => code)).toEqual(['S9']);
  expect(mechanicsOf({ ...details, payments: { status: 'Rejected' } }).isPaid).toBe(false);
});
