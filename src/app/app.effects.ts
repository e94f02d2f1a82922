import { CmsImagesEffects } from '#app/core/cms-images/cms-images';
import { AccountSettingsEffects } from '#app/core/settings/account-effects';
import { SettingsEffects } from '#app/core/settings/effects';
import { StoreSettingsEffects } from '#app/core/settings/store-effects';
import { SessionEffects } from './auth/session/effects';

/** Needed before anybody has signed in; they are part of the first load. */
export const sessionEffects = [
  SettingsEffects,
  AccountSettingsEffects,
  StoreSettingsEffects,
  CmsImagesEffects,
  SessionEffects,
];
