import { EnvironmentInjector, inject, Service } from '@angular/core';
import { EffectSources } from '@ngrx/effects';
import { ReducerManager } from '@ngrx/store';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { slicesOf } from '#app/core/store/area-features';

/** Adds the slices and side effects of the feature areas, once, with the first page or load that relies on them. */
@Service()
export class FeatureStore {
  private readonly injector = inject(EnvironmentInjector);
  private readonly loadFailure = inject(LoadFailureService);
  private readonly reducers = inject(ReducerManager);
  private readonly sources = inject(EffectSources);
  private started?: Promise<void>;

  start(): Promise<void> {
    return (this.started ??= this.loadFailure
      .load(() => import('./app.features'))
      .then(({ areaFeatures }) => {
        this.reducers.addReducers(slicesOf(...areaFeatures));
        const effects = areaFeatures.flatMap((area) => area.effects);
        for (const effect of effects) this.sources.addEffects(this.injector.get(effect));
      }));
  }
}
