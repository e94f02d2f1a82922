import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { selectOnline } from '#app/core/settings/selectors';
import { LoyaltyService, selectLoyaltyStatement } from '#app/rewards/index';

/** The reward points, or null while they cannot be spent. */
export function rewardBalance() {
  const store = inject(Store);
  const isOnline = store.selectSignal(selectOnline);
  const isEnabled = toSignal(inject(LoyaltyService).loyaltyBalanceEnable());
  const statement = store.selectSignal(selectLoyaltyStatement);
  return computed(() => (isOnline() && isEnabled() ? (statement()?.balance ?? null) : null));
}
