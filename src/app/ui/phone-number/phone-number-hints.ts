import { computed, inject, Signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { PhoneFormat } from './phone-number';

/** How a phone number is to be typed, one text for each format. */
export function phoneNumberHints(formats: Signal<readonly PhoneFormat[]>): Signal<string[]> {
  const translateService = inject(TranslateService);
  // The texts of this language are there.
  const language = inject(Store).selectSignal(selectCurrentLanguageCode);
  return computed(() =>
    formats().map(({ prefix, digits }) => {
      const places = { prefix: leftToRight(prefix), count: digits };
      return translateService.instant('ui.phone-number.digits', places, language()) as string;
    }),
  );
}
