import { computed, inject, Signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { toUnicodePattern } from '#app/core/dates/server-pattern';
import { selectSettingsData } from './selectors';

/** How the country writes a day, for the `dateFormat` pipe. Call it where `inject` works. */
export function countryDatePattern(): Signal<string> {
  const settings = inject(Store).selectSignal(selectSettingsData);
  return computed(() => toUnicodePattern(settings().dateFormat));
}

/** How the country writes a day in numbers: beside others, or where people type it. */
export function countryDayInNumbers(): Signal<string> {
  const pattern = countryDatePattern();
  return computed(() => (/^(?:dd|MM|yyyy|[./ -])+$/.test(pattern()) ? pattern() : 'dd/MM/yyyy'));
}
