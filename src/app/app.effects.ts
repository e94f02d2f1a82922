import { EnvironmentInjector, inject, Service } from '@angular/core';
import { EffectSources } from '@ngrx/effects';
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

/** Starts the side effects of the feature areas once, with the first page or load that relies on them. */
@Service()
export class FeatureEffects {
  private readonly sources = inject(EffectSources);
  private readonly injector = inject(EnvironmentInjector);
  private started?: Promise<void>;

  start(): Promise<void> {
    return (this.started ??= import('./app.feature-effects').then(({ featureEffects }) => {
      for (const effects of featureEffects) this.sources.addEffects(this.injector.get(effects));
    }));
  }
}
