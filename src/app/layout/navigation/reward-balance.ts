import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { selectOnline } from '#app/core/settings/selectors';
import { LoyaltyService, selectLoyaltyError, selectLoyaltyStatement } from '#app/loyalty/index';

/** The reward points, or null while they cannot be spent or are not known for sure. */
export function rewardBalance() {
  const store = inject(Store);
  const isOnline = store.selectSignal(selectOnline);
  const isEnabled = toSignal(inject(LoyaltyService).loyaltyBalanceEnable());
  const statement = store.selectSignal(selectLoyaltyStatement);
  const error = store.selectSignal(selectLoyaltyError);
  return computed(() => {
    const isKnown = isOnline() && isEnabled() && !error() && statement();
    return isKnown ? (statement()?.balance ?? 0) : null;
  });
}
