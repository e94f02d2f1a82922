import type { AppSettings } from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';
import { initialSettingsState } from '#app/core/settings/state';

/** The server's settings with these features on and all others off. */
export const settingsWith = (...active: FeatureName[]): AppSettings => ({
  ...initialSettingsState.data,
  features: Object.values(FeatureName).map((name) => ({ name, isActive: active.includes(name) })),
});
