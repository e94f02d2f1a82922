import type { AppSettings, CurrencyFormat } from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';
import { initialSettingsState } from '#app/core/settings/state';

/** The server's settings with these features on and all others off. */
export const settingsWith = (...active: FeatureName[]): AppSettings => ({
  ...initialSettingsState.data,
  features: Object.values(FeatureName).map((name) => ({ name, isActive: active.includes(name) })),
});

/** Writes amounts as the plain numbers that they are given as. */
export const plainNumbers: CurrencyFormat = {
  format: 'n',
  currencySymbol: '',
  decimalDigits: 0,
  showDecimalDigits: false,
  decimalSeparator: '.',
  groupSeparator: '',
  groupSize: 0,
};
