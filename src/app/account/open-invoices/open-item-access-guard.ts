import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { Permissions } from '#app/core/session/permissions';
import { firstTruthy } from '#app/core/store/operators';

/** The permission comes with the user, whom a reload brings a little later. */
export const OpenItemAccessGuard: CanActivateFn = () => {
  const { maySeeOpenInvoices } = inject(Permissions);
  const router = inject(Router);
  return inject(Store)
    .select(selectAuthUser)
    .pipe(
      firstTruthy(),
      map(() => maySeeOpenInvoices() || router.parseUrl('/')),
    );
};
