import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';
import { selectOutletLoyaltyDisabled } from '#app/core/auth-state/selectors';
import { StoreService } from '#app/core/store/store-service';
import { selectLoyaltyStatement } from '#app/loyalty/index';

/** Sends outlets home that take no part. Once the contract has ended, only the area's first page is left. */
export const RewardsAccessGuard: CanActivateChildFn = (_, { url }) => {
  const storeService = inject(StoreService);
  const isExcluded = storeService.getSelector(selectOutletLoyaltyDisabled);
  const hasEnded = storeService.getSelector(selectLoyaltyStatement)?.contractStatus === 'cancelled';
  return isExcluded || (hasEnded && url.includes('/rewards/')) ? inject(Router).parseUrl('/') : true;
};
