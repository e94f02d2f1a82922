import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { FeaturesService } from '#app/core/features/features-service';
import { Permissions } from './permissions';

it.each<[string, object, string[] | undefined, boolean[], UserType?]>([
  ['everybody orders while customers are not restricted', {}, undefined, [true, true, false]],
  ['nobody orders without a permission', { CustomerPermissions: true }, undefined, [false, false, false]],
  [
    'each permission counts for itself',
    { CustomerPermissions: true },
    ['kav-customers:order:create', 'KAV-customers:pricing:read'],
    [true, false, false],
  ],
  ['open invoices need their feature', {}, ['kav-open-item:access'], [true, true, false]],
  ['and the permission', { EnableOpenInvoice: true }, ['kav-open-item:access'], [true, true, true]],
  [
    'but have no page for who visits outlets',
    { EnableOpenInvoice: true },
    ['kav-open-item:access'],
    [true, true, false],
    UserType.SalesRepresentative,
  ],
])('%s', (_, features, kavPermissions, expected, userType = UserType.Customer) => {
  TestBed.configureTestingModule({
    providers: [
      provideStore({ auth: authReducer, settings: settingsReducer }),
      { provide: FeaturesService, useValue: features },
    ],
  });
  const { mayOrder, maySeeMoney, maySeeOpenInvoices, maySeePrices } = TestBed.inject(Permissions);
  const answers = () => [mayOrder(), maySeePrices(), maySeeOpenInvoices()].map(Boolean);
  expect(answers()).toEqual([
    !('CustomerPermissions' in features),
    !('CustomerPermissions' in features),
    false,
  ]);
  const user = { id: 'u-1', kavPermissions, userType } as CurrentUser;
  TestBed.inject(Store).dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
  expect(answers()).toEqual(expected);
  // Nobody can read the amounts of a store that does not say how it writes them.
  TestBed.inject(Store).dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
  expect([maySeePrices(), maySeeMoney()]).toEqual([false, false]);
});
