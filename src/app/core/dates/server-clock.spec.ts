/*
 * Checks what a device learns about its clock from the times that the server writes, and how that
 * shifts moments and the end of the day. Each answer sets the faked clock and passes on when the
 * question was asked. The learnt lead stays in localStorage, so later answers in a test are judged
 * against earlier ones.
 */
import { tonight } from './date-reading';
import { learnServerTime, onOwnClock } from './server-clock';

const noon = '2026-05-05T12:00:00Z';
const minutes = 60_000;
/** The server answers at its noon. This device's clock has shown other times when it asked, and when it reads that. */
const answer = (asked: number, read: number, written = noon) => {
  vi.setSystemTime(Date.parse(noon) + read * minutes);
  learnServerTime(written, Date.parse(noon) + asked * minutes);
};
/**
 * A positive number means that the device is ahead of the server, so a server that is behind gives
 * 180.
 */
const minutesAhead = () => (onOwnClock(noon) - Date.parse(noon)) / minutes;

describe('the clock of the server', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  // A known lead is kept while it lies between the lead at asking and the one at reading: 180 fits
  // between 170 and 200, but not between 0 and 0. Otherwise the lead at asking is taken, and less
  // than a minute counts as 0.
  it.each([
    ['is three hours behind', [[180, 180]], 180],
    ['is two hours ahead', [[-120, -120]], -120],
    ['is two hours ahead where an answer comes slowly', [[-120, -118]], -120],
    ['is nearly right', [[0.5, 0.5]], 0],
    ['is as before when an answer is read only after a sleep', [[0, 90]], 0],
    [
      'is still behind when an answer takes long',
      [
        [180, 180],
        [170, 200],
      ],
      180,
    ],
    [
      'is right once somebody has set his own',
      [
        [180, 180],
        [0, 0],
      ],
      0,
    ],
  ] as const)('%s', (_, answers, expected) => {
    for (const [asked, read] of answers) answer(asked, read);
    expect(minutesAhead()).toBe(expected);
  });

  it('stays as it was known where a proxy takes its time away', () => {
    answer(180, 180);
    // A text that is no date parses to NaN, so learnServerTime returns before it stores anything.
    answer(0, 0, '');
    expect(minutesAhead()).toBe(180);
  });

  it('costs no answer where the browser is full', () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('Full', 'QuotaExceededError');
    });
    expect(() => answer(180, 180)).not.toThrow();
  });

  it('has begun another day before a slow device has', () => {
    vi.setSystemTime(new Date(2026, 4, 5, 22, 30));
    expect(tonight()).toEqual(new Date(2026, 4, 5, 23, 59, 59, 999));
    // The device shows 22:30 while the server is at 00:30 of the next day, a lead of minus two
    // hours. tonight takes the later of both clocks, and so ends on the 6th.
    learnServerTime(new Date(2026, 4, 6, 0, 30).toUTCString(), Date.now());
    expect(tonight()).toEqual(new Date(2026, 4, 6, 23, 59, 59, 999));
  });
});
