/*
 * Checks when a seen tutorial is due again and what the record leaves in localStorage, with fake
 * timers setting the moment of completion and of the question.
 */
import { TestBed } from '@angular/core/testing';
import type { Tutorial } from '#app/api/tutorials/types';
import { TutorialRecord } from './tutorial-record';

const tutorial = (id: number, frequency: string) => ({ id, frequency }) as Tutorial;

describe('TutorialRecord', () => {
  const record = () => TestBed.inject(TutorialRecord);

  afterEach(() => vi.useRealTimers());

  // A month after 31 January ends on 28 February at the same time of day: not due at 09:59, due at
  // 10:00. An unknown frequency is due at once, an unreadable date not at all.
  it.each([
    ['first-sign-in', '2020-01-01T10:00', '2030-01-01T10:00', false],
    ['every-month', '2025-03-15T10:00', '2025-04-15T09:59', false],
    ['every-month', '2025-03-15T10:00', '2025-04-15T10:00', true],
    ['every-month', '2025-01-31T10:00', '2025-02-28T09:59', false],
    ['every-month', '2025-01-31T10:00', '2025-02-28T10:00', true],
    ['every-3-months', '2025-11-30T10:00', '2026-02-28T10:00', true],
    ['every-year', '2025-01-31T10:00', '2026-01-30T10:00', false],
    ['every-year', '2025-01-31T10:00', 'unreadable', false],
    ['on-sundays', '2025-01-31T10:00', '2025-01-31T10:00', true],
  ])('%s: seen on %s, at %s due again: %s', (frequency, seen, now, isDue) => {
    // The clock stands at the first moment while complete() stamps the entry, and moves on
    // afterwards.
    vi.useFakeTimers({ now: new Date(seen) });
    record().complete(1);
    if (now === 'unreadable') localStorage.setItem('kav-tutorials', '[{"id":1,"completedDate":"soon"}]');
    else vi.setSystemTime(new Date(now));
    expect(record().isDue(tutorial(1, frequency))).toBe(isDue);
  });

  it('keeps one entry for each tutorial, and starts anew where the record cannot be read', () => {
    vi.useFakeTimers({ now: new Date('2025-01-01T00:00:00Z') });
    localStorage.setItem('kav-tutorials', '{');
    expect(record().isDue(tutorial(1, 'every-month'))).toBe(true);
    // Completing 1 twice replaces its entry, so one remains after 2 is forgotten.
    for (const id of [1, 2, 1]) record().complete(id);
    record().forget(2);
    expect(localStorage.getItem('kav-tutorials')).toBe(
      '[{"id":1,"completedDate":"2025-01-01T00:00:00.000Z"}]',
    );
  });
});
