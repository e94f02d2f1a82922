/*
 * Checks the edge at which the credit warning sets in: settings, user and cart go into the store
 * by actions, and the rendered text is then searched for a translation key.
 */
import { TestBed } from '@angular/core/testing';
import type { Cart } from '#app/api/carts/types';
import type { CurrentUser } from '#app/api/security/types';
import { cartFetched } from '#app/cart/index';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CreditWarning } from './credit-warning';

// An order that uses up the credit exactly is let through in silence, as a balance of 0 gives no
// sentence.
it.each([
  [1000, false],
  [1001, true],
])('with a credit of 1000, an order for %d is told to be too dear: %s', async (total, isTold) => {
  const { store } = startStore();
  // The component reads this feature once, when it is created, so the settings have to arrive
  // before createComponent.
  store.dispatch(settingsFetched(settingsWith(FeatureName.OutletCreditLimit)));
  store.dispatch(settingsStoreFetched([{ id: '', settings: { showCreditLimit: true } }]));
  const user = { id: 'u', contact: { outlet: { id: 'o', creditAmount: 1000 } } } as CurrentUser;
  store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
  store.dispatch(cartFetched({ id: 'c', total, items: [{ id: 'l-1', quantity: 1 }] } as Cart));
  const fixture = TestBed.createComponent(CreditWarning);
  await fixture.whenStable();
  // Part of the key is matched, so this relies on keys being shown untranslated.
  expect((fixture.nativeElement as HTMLElement).textContent.includes('credit-info')).toBe(isTold);
});
