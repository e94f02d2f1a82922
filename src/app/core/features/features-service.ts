import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { distinctUntilChanged, filter, map, Observable } from 'rxjs';
import type { Feature } from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';
import { selectFeatures, selectSettingsFetched } from '#app/core/settings/selectors';

/** One flag for each known feature: `featuresService.EnableRating`. */
type FeatureFlags = Readonly<
  Record<
    | Exclude<keyof typeof FeatureName, 'EnableCustomerPickUp'>
    // Two flags do not bear the name of their feature.
    | 'EnableCustomerPickup'
    | 'ShowPricingIndicatorInCartFilterable',
    boolean
  >
>;

const selectFetchedFeatures = createSelector(selectSettingsFetched, selectFeatures, (fetched, features) =>
  fetched ? features : null,
);

/** Says which functions the server has switched on for this country. One that it does not list is off. */
@Service()
export class FeaturesService extends (class {} as new () => FeatureFlags) {
  private readonly store = inject(Store);
  private readonly serverFeatures = this.store.selectSignal(selectFeatures);

  /** The first list that arrived. It stays for the life of the client, so that no screen changes its mind. */
  features: readonly Feature[] = [];

  constructor() {
    super();
    const define = (property: keyof FeatureFlags, judge: () => boolean) => {
      let flag: boolean | undefined;
      Object.defineProperty(this, property, {
        get: () => (flag ??= this.hasFeatures() ? judge() : undefined) ?? false,
      });
    };
    for (const [key, name] of Object.entries(FeatureName)) {
      define(key as keyof FeatureFlags, () => this.checkFeatureByName(name));
    }
    define('EnableCustomerPickup', () => this.checkFeatureByName(FeatureName.EnableCustomerPickUp));
    define('ShowPricingIndicatorInCartFilterable', () =>
      this.checkFeatureIsFilterableByName(FeatureName.ShowPricingIndicatorInCart),
    );
  }

  /** The answer once the settings are there, and again each time they have been loaded anew. */
  checkFeatures(name: FeatureName): Observable<boolean> {
    return this.fetchedFeatures().pipe(map((features) => this.checkFeatureByName(name, features)));
  }

  checkFeaturesIsFilterable(name: FeatureName): Observable<boolean> {
    return this.fetchedFeatures().pipe(
      map((features) => this.checkFeatureIsFilterableByName(name, features)),
    );
  }

  checkFeatureByName(name: FeatureName, features = this.features): boolean {
    return this.find(name, features)?.isActive ?? false;
  }

  checkFeatureIsFilterableByName(name: FeatureName, features = this.features): boolean {
    return this.find(name, features)?.isFilterable ?? false;
  }

  private hasFeatures(): boolean {
    if (!this.features.length) this.features = this.serverFeatures();
    return this.features.length > 0;
  }

  private fetchedFeatures(): Observable<readonly Feature[]> {
    return this.store.select(selectFetchedFeatures).pipe(
      distinctUntilChanged((before, now) => Boolean(before) === Boolean(now)),
      filter((features) => features !== null),
    );
  }

  private find(name: FeatureName, features: readonly Feature[]): Feature | undefined {
    const wanted = name.toLocaleLowerCase();
    const found = features.find((feature) => feature.name.toLocaleLowerCase() === wanted);
    if (!found) console.error(`Feature with name: '${name}' not found`);
    return found;
  }
}
