/*
 * Renders the badge for one tier at a time and reads its text and the number of its icons. The
 * statement comes through the store, while the service is replaced by one that answers at once
 * whether there are tiers.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { LoyaltyService } from '#app/loyalty/index';
import { loyaltyFetched } from '#app/loyalty/actions';
import { startStore } from '../../../testing/store-test-bed';
import { TierStatus } from './tier-status';

// A null text means that there is no badge at all, an empty one that the badge is there without a
// name. Platinum has a name but no medal.
it.each([
  ['GOLD', true, 'rewards.tiers.gold', 1],
  ['PLATINUM', true, 'rewards.tiers.platinum', 0],
  ['NULL', true, '', 0],
  ['GOLD', false, null, 0],
])('shows the tier %s, where there are tiers (%s)', async (tier, hasTiers, text, medals) => {
  const { store } = startStore({
    provide: LoyaltyService,
    useValue: { loyaltyTiersEnable: () => of(hasTiers) },
  });
  store.dispatch(loyaltyFetched({ balance: 0, tier }));
  const fixture = TestBed.createComponent(TierStatus);
  await fixture.whenStable();
  const badge = (fixture.nativeElement as HTMLElement).querySelector('.tier');
  expect([badge?.textContent.trim() ?? null, badge?.querySelectorAll('kav-icon').length ?? 0]).toEqual([
    text,
    medals,
  ]);
});
