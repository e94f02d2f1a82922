import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { combineLatest, map, Observable } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { FeatureName } from '#app/core/config/feature-name';
import { FeaturesService } from '#app/core/features/features-service';

const selectMayAccessOpenItem = createSelector(
  selectAuthUser,
  (user) => user?.kavPermissions?.includes('kav-open-item:access') ?? false,
);

/** What the signed-in user may see beyond the pages of everybody. */
@Service()
export class PermissionsService {
  private readonly featuresService = inject(FeaturesService);
  private readonly store = inject(Store);

  canUserAccessOpenItem(): Observable<boolean> {
    return combineLatest([
      this.featuresService.checkFeatures(FeatureName.EnableOpenInvoice),
      this.store.select(selectMayAccessOpenItem),
    ]).pipe(map((conditions) => conditions.every(Boolean)));
  }
}
