/*
 * Runs typed numbers through compactPhone and isPhoneNumber, as a page would.
 */
import { compactPhone, isPhoneNumber, readPhoneFormats } from './phone-formats';

// With "+84|10" and the prefix shown by the page, "0912 345 678" has the ten digits wanted, while
// "+84912345678" is too long and has a plus sign. Without formats, anything but blanks passes.
it.each([
  ['+420 777 123 456', ['+420|9', '+421|9'], true, true],
  ['+421777123456', ['+420|9', '+421|9'], true, true],
  ['+٤٢٠٧٧٧١٢٣٤٥٦', ['+420|9'], true, true],
  ['777123456', ['+420|9'], true, false],
  ['+4207771234567', ['+420|9'], true, false],
  ['0912 345 678', ['+84|10'], false, true],
  ['+84912345678', ['+84|10'], false, false],
  ['12', [], true, true],
  [' ', [], true, false],
])('%s with the formats %s and a typed prefix (%s) fits: %s', (typed, formats, isPrefixTyped, fits) => {
  expect(isPhoneNumber(compactPhone(typed), readPhoneFormats(formats), isPrefixTyped)).toBe(fits);
});
