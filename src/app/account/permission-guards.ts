import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { Permissions } from '#app/core/session/permissions';
import { firstTruthy } from '#app/core/store/operators';

/** The permission comes with the user, whom a reload brings a little later. */
const guardedBy =
  (name: 'maySeeOpenInvoices' | 'maySeePrices'): CanActivateFn =>
  () => {
    const isGranted = inject(Permissions)[name];
    const router = inject(Router);
    return inject(Store)
      .select(selectAuthUser)
      .pipe(
        firstTruthy(),
        map(() => isGranted() || router.parseUrl('/')),
      );
  };

export const OpenItemAccessGuard = guardedBy('maySeeOpenInvoices');
/** Invoices name the prices. */
export const PricesGuard = guardedBy('maySeePrices');
