/*
 * Checks three answers of the permission service against mixes of features and permissions. The
 * streams are subscribed to before the sign-in is dispatched, so what is compared is their latest
 * value, after they have followed the change of the user.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { FeaturesService } from '#app/core/features/features-service';
import { CustomerPermission, PermissionsService } from './permissions-service';

// The answers stand in the order of the subscriptions: orders, prices, open invoices. In the third
// row the capitals of `KAV-customers:pricing:read` make it a different text for `includes`, so
// prices stay hidden.
it.each([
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
])('%s', (_, features, kavPermissions, expected) => {
  TestBed.configureTestingModule({
    providers: [provideStore({ auth: authReducer }), { provide: FeaturesService, useValue: features }],
  });
  const permissions = TestBed.inject(PermissionsService);
  const answers: boolean[] = [];
  // A later answer overwrites the earlier one in its slot. `Boolean` is needed for a feature that
  // is not set: a granted permission and an undefined feature give undefined, which counts as
  // false here.
  [
    permissions.checkPermission(CustomerPermission.OrderCreate),
    permissions.checkPermission(CustomerPermission.PricingRead),
    permissions.canUserAccessOpenItem(),
  ].forEach((answer$, index) => answer$.subscribe((answer) => (answers[index] = Boolean(answer))));
  const user = { id: 'u-1', kavPermissions } as CurrentUser;
  TestBed.inject(Store).dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
  expect(answers).toEqual(expected);
});
