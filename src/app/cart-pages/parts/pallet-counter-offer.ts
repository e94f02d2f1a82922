/*
 * Offers the pallet counter when the cart flag is on and, where the filterable flag is on too,
 * only to outlets in the chosen user groups, asked anew at each call.
 */
import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectShowPalletCounterForUserGroups } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';

/** Tells whether this outlet has prices that depend on pallets. */
export function palletCounterOffer(): () => boolean {
  const { ShowPricingIndicatorInCart, ShowPricingIndicatorInCartFilterable } = inject(FeaturesService);
  const isInGroup = inject(Store).selectSignal(selectShowPalletCounterForUserGroups);
  return () => ShowPricingIndicatorInCart && (!ShowPricingIndicatorInCartFilterable || isInGroup());
}
