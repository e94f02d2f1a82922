import { arrivalWindow } from './arrival';

it.each([
  ['2026-05-04T13:07:00', '01:07 PM', '01:52 PM'],
  ['2026-05-04T23:30:00', '11:30 PM', '00:15 AM'],
  ['2026-05-04T12:30:00', '12:30 PM', '01:15 PM'],
])('writes when the truck of %s comes', (estimate, from, to) => {
  expect(arrivalWindow(estimate)).toEqual({ from, to });
});
