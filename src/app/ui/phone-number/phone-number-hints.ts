import { computed, inject, Signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { PhoneFormat } from './phone-number';

/** How a phone number is to be typed, one text for each format; without its prefix where the page shows that. */
export function phoneNumberHints(
  formats: Signal<readonly PhoneFormat[]>,
  isPrefixShown: boolean,
): Signal<string[]> {
  const translateService = inject(TranslateService);
  // The texts of this language are there.
  const language = inject(Store).selectSignal(selectCurrentLanguageCode);
  const key = isPrefixShown ? 'ui.phone-number.digits' : 'shared.input.phone-number-error-details';
  return computed(() =>
    formats().map(({ prefix, digits }) => {
      const count = isPrefixShown ? digits : prefix.length + digits;
      return translateService.instant(key, { prefix: leftToRight(prefix), count }, language()) as string;
    }),
  );
}
