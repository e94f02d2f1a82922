/*
 * Answers three yes-or-no questions about the loyalty programme as streams. Each answer builds on
 * the one before: tiers need the balance, and the balance needs the programme.
 */
import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { map, Observable } from 'rxjs';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';

/**
 * Without an outlet the answer is no. An outlet whose isLoyaltyDisabled is not set takes part.
 */
const selectTakesPart = createSelector(
  selectContactOutlet,
  (outlet) => outlet !== null && !outlet.isLoyaltyDisabled,
);

/** Says which parts of the loyalty programme the signed-in user sees. */
@Service()
export class LoyaltyService {
  private readonly featuresService = inject(FeaturesService);
  private readonly store = inject(Store);

  loyaltyEnable(): Observable<boolean> {
    // The feature switch is read when the store emits, so a change of the switch alone brings no
    // new answer.
    return this.store
      .select(selectTakesPart)
      .pipe(map((takesPart) => takesPart && this.featuresService.LoyaltyProgram));
  }

  loyaltyBalanceEnable(): Observable<boolean> {
    return this.loyaltyEnable().pipe(
      map((isEnabled) => isEnabled && this.featuresService.LoyaltyProgramBalance),
    );
  }

  /**
   * With the programme and the tiers switched on but not the balance, this gives false.
   */
  loyaltyTiersEnable(): Observable<boolean> {
    return this.loyaltyBalanceEnable().pipe(
      map((isEnabled) => isEnabled && this.featuresService.LoyaltyProgramTiers),
    );
  }
}
