import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { selectOutletLoyaltyDisabled } from '#app/core/auth-state/selectors';
import { selectLoyaltyStatement } from '#app/loyalty/index';

/** Sends outlets home that take no part. Once the contract has ended, only the area's first page is left. */
export const RewardsAccessGuard: CanActivateChildFn = (_, { url }) => {
  const store = inject(Store);
  const isExcluded = store.selectSignal(selectOutletLoyaltyDisabled)();
  const hasEnded = store.selectSignal(selectLoyaltyStatement)()?.contractStatus === 'cancelled';
  return isExcluded || (hasEnded && url.includes('/rewards/')) ? inject(Router).parseUrl('/') : true;
};
