import { isCutOffNear } from './cut-off-times';

/** The ninth is a Wednesday. */
it.each([
  ['2026-12-08T18:00', false],
  ['2026-12-09T12:01', false],
  ['2026-12-09T12:02', true],
  ['2026-12-10T03:00', true],
  ['2026-12-11T17:00', true],
  ['2026-12-11T17:01', false],
  ['2026-12-12T23:00', true],
  ['2026-12-13T12:00', false],
])('at %s: %s', (time, isNear) => expect(isCutOffNear(new Date(time))).toBe(isNear));
