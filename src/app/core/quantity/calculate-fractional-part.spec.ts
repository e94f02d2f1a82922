import { calculateFractionalPart } from './calculate-fractional-part';

it.each([
  [6, 24, 0.25],
  [5, 24, 0.2],
  [29, 100, 0.29],
  [23, 24, 0.95],
  [30, 24, 1.25],
  [0, 24, 0],
])('%d pieces in packages of %d make %d', (quantity, packageSize, packages) => {
  expect(calculateFractionalPart(quantity, packageSize)).toBe(packages);
});
