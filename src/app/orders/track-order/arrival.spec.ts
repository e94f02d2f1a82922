import { arrivalWindow, timeLeft } from './arrival';

it.each([
  ['2026-05-04T13:07:00', '01:07 PM', '01:52 PM'],
  ['2026-05-04T23:30:00', '11:30 PM', '00:15 AM'],
  ['2026-05-04T12:30:00', '12:30 PM', '01:15 PM'],
])('writes when the truck of %s comes', (estimate, from, to) => {
  expect(arrivalWindow(estimate)).toEqual({ from, to });
});

it.each([
  [-1, null],
  [0, [0, 0]],
  [59, [0, 59]],
  [60, [1, 0]],
  [61, [1, 30]],
  [90, [1, 30]],
  [91, [2, 0]],
])('counts %i minutes until the end of the window', (minutes, left) => {
  const estimate = '2026-05-04T13:00:00Z';
  const end = Date.parse(estimate) + 45 * 60_000;
  const found = timeLeft(estimate, end - minutes * 60_000);
  expect(found && [found.hours, found.minutes]).toEqual(left);
});
