/*
 * Checks the texts and the bar for an unknown, an unlimited, a limited and a zero allowance, with
 * two uses consumed in each case.
 */
import { TestBed } from '@angular/core/testing';
import type { Promotion } from '#app/api/marketing/types';
import { Allocations } from './allocations';

it.each<[string, number | null, string[], boolean]>([
  ['nobody knows how often', null, ['support-1'], false],
  ['as often as one likes', 12_000, ['allocations', 'consumed 2'], false],
  ['a few times', 8, ['consumed 2 / 8'], true],
  ['never', 0, ['consumed 2 / 0'], false],
])('an offer that can be used %s says so', (_, allocations, texts, hasBar) => {
  const fixture = TestBed.createComponent(Allocations);
  fixture.componentRef.setInput('promotion', { allocations, consumedAllocations: 2 } as Promotion);
  fixture.detectChanges();
  const page: HTMLElement = fixture.nativeElement;
  // No translations are loaded, so the keys themselves appear. Without their common prefix and
  // with spaces collapsed, the third case reads `consumed 2 / 8`.
  const lines = [...page.querySelectorAll('p')].map(({ textContent }) =>
    textContent.replaceAll('marketing.promotions.promotion.', '').replace(/\s+/g, ' ').trim(),
  );
  expect(lines).toEqual(texts);
  // Zero allowed uses still give a line of text but no bar, which needs a maximum above 0.
  expect(Boolean(page.querySelector('progress'))).toBe(hasBar);
});
