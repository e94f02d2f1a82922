import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCurrencyFormat, selectCurrentLanguageCode } from '#app/core/settings/selectors';

/** Writes per cent as the language does, with a decimal where there is one, as in the store's money: "12.5%", "12,5 %". */
export function injectPercent(): (percent: number) => string {
  const store = inject(Store);
  const format = store.selectSignal(selectCurrencyFormat);
  const language = store.selectSignal(selectCurrentLanguageCode);
  return (percent) =>
    new Intl.NumberFormat(language() || 'en-US', {
      style: 'percent',
      maximumFractionDigits: 1,
      numberingSystem: 'latn',
    })
      .formatToParts(percent / 100)
      .map(({ type, value }) => (type === 'decimal' ? (format()?.decimalSeparator ?? value) : value))
      .join('');
}
