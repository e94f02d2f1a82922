import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';

/** Writes per cent as the language does, with a decimal where there is one: "12.5%", "12,5 %". */
export function injectPercent(): (percent: number) => string {
  const language = inject(Store).selectSignal(selectCurrentLanguageCode);
  return (percent) =>
    new Intl.NumberFormat(language() || 'en-US', {
      style: 'percent',
      maximumFractionDigits: 1,
      numberingSystem: 'latn',
    }).format(percent / 100);
}
