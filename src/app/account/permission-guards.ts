import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import type { CurrentUser } from '#app/api/security/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { Permissions } from '#app/core/session/permissions';
import { firstTruthy } from '#app/core/store/operators';

/** What decides comes with the user, whom a reload brings a little later. */
const openTo =
  (findRule: () => (user: CurrentUser) => boolean): CanActivateFn =>
  () => {
    const mayEnter = findRule();
    const router = inject(Router);
    return inject(Store)
      .select(selectAuthUser)
      .pipe(
        firstTruthy(),
        map((user) => mayEnter(user) || router.parseUrl('/')),
      );
  };

export const OpenItemAccessGuard = openTo(() => inject(Permissions).maySeeOpenInvoices);
/** Invoices name the prices. */
export const PricesGuard = openTo(() => inject(Permissions).maySeePrices);
/** Nobody else has users to look after. */
export const ParentContactGuard = openTo(
  () =>
    ({ contact }) =>
      Boolean(contact?.isParentContact),
);
