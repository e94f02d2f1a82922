/*
 * Sets a language and a store format with a comma, then writes one share. Swiss Italian has a
 * decimal point of its own, so the comma can only come from the store.
 */
import { TestBed } from '@angular/core/testing';
import { settingsLanguageChange, settingsStoreFetched } from '#app/core/settings/actions';
import type { Language, StoreSettings } from '#app/api/settings/types';
import { startStore } from '../../../testing/store-test-bed';
import { injectPercent } from './percent';

it('writes the decimals of a share as those of money, whatever the language does', () => {
  const { store } = startStore();
  store.dispatch(settingsLanguageChange({ code: 'it-CH' } as Language));
  const settings = { currencyFormat: { decimalSeparator: ',' } } as StoreSettings;
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  expect(TestBed.runInInjectionContext(injectPercent)(87.7)).toBe('87,7%');
});
