/*
 * Signs in one user after another against the same store and the same pipe, and looks at three
 * amounts each time. The pipe asks for the permission at every call, so its answers change without
 * a new instance.
 */
import { TestBed } from '@angular/core/testing';
import type { CurrentUser, UserType } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CurrencyFormatPipe } from './currency-format';

const crowns = {
  format: 'n $',
  currencySymbol: 'Kč',
  decimalDigits: 2,
  showDecimalDigits: true,
  decimalSeparator: ',',
  groupSeparator: ' ',
  groupSize: 3,
};
const points = { ...crowns, currencySymbol: 'pts', decimalDigits: 0 };

it('shows money to customers who may see prices and to the portals, and points to everybody', () => {
  const { store } = startStore();
  store.dispatch(settingsFetched(settingsWith('CustomerPermissions')));
  // The pipe knows points by the identity of their format, so the very object set here is passed
  // to it below. An equal copy would count as money.
  const settings = { currencyFormat: crowns, loyaltyCurrencyFormat: points };
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const pipe = TestBed.inject(CurrencyFormatPipe);
  const shown = () => [pipe.transform(1250, crowns), pipe.transform(1250), pipe.transform(80, points)];
  const signIn = (userType: UserType, ...kavPermissions: string[]) =>
    store.dispatch(
      authUserLoginSuccess({
        user: { id: 'u-1', userType, kavPermissions } as CurrentUser,
        homePageUrl: '/',
      }),
    );
  signIn('Customer', 'kav-customers:order:create');
  // Money is hidden with and without a format, while points stay readable.
  expect(shown()).toEqual(['–', '–', '80\u00a0pts']);
  signIn('Customer', 'kav-customers:pricing:read');
  // An amount without a format is written as the bare number, not divided by 100.
  expect(shown()).toEqual(['12,50\u00a0Kč', '1250', '80\u00a0pts']);
  // A distributor sees money though no permission is given here.
  signIn('Distributor');
  expect(shown()[0]).toBe('12,50\u00a0Kč');
});
