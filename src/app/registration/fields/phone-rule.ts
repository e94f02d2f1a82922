import { computed, inject, Signal } from '@angular/core';
import { ValidatorFn } from '@angular/forms';
import { Store } from '@ngrx/store';
import { selectSettingsData } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import {
  compactPhone,
  exampleOf,
  readPhoneFormats,
  readPhoneNumber,
} from '#app/ui/phone-number/phone-number';
import { phoneNumberHints } from '#app/ui/phone-number/phone-number-hints';

interface PhoneRule {
  /** An empty field passes. */
  validator: ValidatorFn;
  /** What is sent of a number that passes. */
  numberIn: (typed: string) => string;
  /** How a number is to be typed, one text for each format. */
  hints: Signal<string[]>;
  /** A number that passes, where the country names a format. */
  example: Signal<string>;
}

/**
 * What the country's settings ask of a phone number. Where they name no formats, the server judges, unless the form
 * `needsFormat`: then no number is right.
 */
export function phoneRule(needsFormat = false): PhoneRule {
  const settings = inject(Store).selectSignal(selectSettingsData);
  const formats = computed(() => readPhoneFormats(settings().phoneNumberFormats));
  return {
    validator: ({ value }) => {
      if (!value) return null;
      const isKnown = formats().length > 0 || !needsFormat;
      return isKnown && readPhoneNumber(value as string, formats()) ? null : { pattern: true };
    },
    numberIn: (typed) => readPhoneNumber(typed, formats()) ?? compactPhone(typed),
    hints: phoneNumberHints(formats),
    example: computed(() => formats().slice(0, 1).map(exampleOf).map(leftToRight).join('')),
  };
}
