import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { injectTimeLeft } from './time-left';

it.each([
  [-46, null],
  [-45, '0 min'],
  [14, '59 min'],
  [15, '1 hr'],
  [16, '1 hr 30 min'],
  [45, '1 hr 30 min'],
  [46, '2 hr'],
  [Number.NaN, null],
])('of an estimate in %i minutes leaves %s', (minutes, text) => {
  TestBed.inject(TranslateService).setTranslation('en', {
    'order.track.minutes': '{{ minutes }} min',
    'order.track.hours': '{{ hours }} hr',
    'order.track.time': '{{ hours }} hr {{ minutes }} min',
  });
  const now = Date.parse('2026-05-04T13:00:00Z');
  const estimate = minutes ? new Date(now + minutes * 60_000).toISOString() : '';
  const timeLeft = TestBed.runInInjectionContext(injectTimeLeft);
  expect(timeLeft(estimate, now)).toBe(text);
});
