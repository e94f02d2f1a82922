/*
 * Tests the loyalty area through a real store. The first group checks which parts of the programme
 * show for a mix of feature switches and outlet settings. The other two run the effects against a
 * fake HTTP backend: one for an explicit load, where a failure is recorded, and one for the silent
 * renewal, where it is not.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { LoyaltyStatement } from '#app/api/loyalty/types';
import type { Contact, CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../testing/settings-with';
import { read, startStore } from '../../testing/store-test-bed';
import { loyaltyFetched, loyaltyPending } from './actions';
import { LoyaltyEffects } from './effects';
import { LoyaltyService } from './loyalty-service';
import { selectLoyaltyError, selectLoyaltyStatement, selectRedemptionWindowStatus } from './selectors';

const { LoyaltyProgram, LoyaltyProgramBalance, LoyaltyProgramTiers } = FeatureName;

describe('loyalty', () => {
  // A row holds the test name, the features switched on, the outlet's settings and the expected
  // answers in the order programme, balance, tiers. In the second row the tiers are on but the
  // balance is off, so the answers are true, false, false.
  it.each<[string, FeatureName[], Partial<Contact['outlet']>, boolean[]]>([
    ['everything', [LoyaltyProgram, LoyaltyProgramBalance, LoyaltyProgramTiers], {}, [true, true, true]],
    ['no tiers without points', [LoyaltyProgram, LoyaltyProgramTiers], {}, [true, false, false]],
    [
      'nothing without the programme',
      [LoyaltyProgramBalance, LoyaltyProgramTiers],
      {},
      [false, false, false],
    ],
    [
      'nothing to an outlet that takes no part',
      [LoyaltyProgram],
      { isLoyaltyDisabled: true },
      [false, false, false],
    ],
  ])('shows %s', (_, features, outlet, enabled) => {
    const { store } = startStore();
    store.dispatch(settingsFetched(settingsWith(...features)));
    const user = { id: 'u1', contact: { outlet } } as CurrentUser;
    const answers: boolean[] = [];
    const service = TestBed.inject(LoyaltyService);
    // Settings and login are dispatched before the subscriptions, because the service reads the
    // switches only when the store emits.
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    // The answers arrive during subscribe, so they can be compared right after without waiting.
    service.loyaltyEnable().subscribe((answer) => (answers[0] = answer));
    service.loyaltyBalanceEnable().subscribe((answer) => (answers[1] = answer));
    service.loyaltyTiersEnable().subscribe((answer) => (answers[2] = answer));
    expect(answers).toEqual(enabled);
  });

  it('reads account and window together; a failed account keeps its last balance and its error', () => {
    const { store, http } = startStore(provideEffects(LoyaltyEffects));
    // One action must open both requests. expectOne takes a request off the open list, so a second
    // call can match the same addresses again.
    const load = () => {
      store.dispatch(loyaltyPending('rewards-1'));
      return {
        statement: http.expectOne('/storefrontapi/kav/loyalty/statement?take=0&skip=0&operationType='),
        status: http.expectOne('/storefrontapi/kav/loyalty/status?fulfillmentCenterId=rewards-1'),
      };
    };
    const first = load();
    first.statement.flush({ balance: 70 });
    first.status.flush({ isActive: false });
    const second = load();
    // Only the account fails this time. The window's reply must still get through, which shows
    // that the two requests do not share their error handling.
    second.statement.flush(null, { status: 500, statusText: 'Broken' });
    second.status.flush({ isActive: true });
    expect(read(selectLoyaltyStatement)).toEqual({ balance: 70 });
    expect(read(selectLoyaltyError)).toBe('error');
    expect(read(selectRedemptionWindowStatus)).toEqual({ isActive: true });
  });

  it('renews the balance for whoever comes back to the client, and keeps it where that fails', () => {
    const { store, http } = startStore(provideEffects(LoyaltyEffects));
    const comeBack = () => document.dispatchEvent(new Event('visibilitychange'));
    // The store holds no balance yet, so coming back must not send a request.
    comeBack();
    http.expectNone(({ url }) => url.includes('loyalty'));
    // Puts a balance into the store without a request, which opens the way for the renewal.
    store.dispatch(loyaltyFetched({ balance: 70 } as LoyaltyStatement));
    // The clock is faked before the first return that passes the filter, so that the throttle
    // starts on a timer the test can move forward.
    vi.useFakeTimers();
    // The first round delivers 90 in place of 70. The second fails with a 500 and must still show
    // 90.
    for (const [answer, balance] of [
      [{ balance: 90 }, 90],
      [null, 90],
    ] as const) {
      comeBack();
      const request = http.expectOne(({ url }) => url.includes('loyalty/statement'));
      if (answer) request.flush(answer);
      else request.flush(null, { status: 500, statusText: 'Broken' });
      expect(read(selectLoyaltyStatement)).toEqual({ balance });
      // Unlike the explicit load above, a failed renewal leaves no error behind.
      expect(read(selectLoyaltyError)).toBeFalsy();
      // Lets the throttle of 600,000 ms run out; otherwise the return in the next round would be
      // ignored.
      vi.advanceTimersByTime(600_000);
    }
    vi.useRealTimers();
  });
});
