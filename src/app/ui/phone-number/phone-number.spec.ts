/*
 * Checks typed numbers against formats such as "+420|9", a prefix and the count of digits behind
 * it.
 */
import {
  compactPhone,
  isNumberBehindPrefix,
  isPhoneNumber,
  readPhoneFormats,
  withPrefix,
} from './phone-number';

// "+4207771234567" has ten digits behind its prefix, one too many. Without formats anything but a
// blank fits.
it.each([
  ['+420 777 123 456', ['+420|9', '+421|9'], true],
  ['+421777123456', ['+420|9', '+421|9'], true],
  ['+٤٢٠٧٧٧١٢٣٤٥٦', ['+420|9'], true],
  ['777123456', ['+420|9'], false],
  ['+4207771234567', ['+420|9'], false],
  ['12', [], true],
  [' ', [], false],
])('%s with the formats %s fits: %s', (typed, formats, fits) => {
  expect(isPhoneNumber(compactPhone(typed), readPhoneFormats(formats))).toBe(fits);
});

// One 0 in front may be typed or left out, but not two: "0091234567" must not pass as eight
// digits.
it.each([
  ['0912 345 678', ['+84|9'], true],
  ['912345678', ['+84|9'], true],
  ['0912345678', ['+84|10'], true],
  ['91234567', ['+84|9'], false],
  ['0091234567', ['+84|8'], false],
  ['+84912345678', ['+84|10'], false],
])('%s behind the prefix of the formats %s fits: %s', (typed, formats, fits) => {
  expect(isNumberBehindPrefix(compactPhone(typed), readPhoneFormats(formats))).toBe(fits);
});

it('sends a number without the 0 that its prefix stands for', () => {
  expect(['0912345678', '912345678'].map((number) => withPrefix('+84', number))).toEqual([
    '+84912345678',
    '+84912345678',
  ]);
});
