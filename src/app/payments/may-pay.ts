import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { AlertService } from '#app/core/messages/alert-service';
import { Permissions } from '#app/core/session/permissions';
import { firstTruthy } from '#app/core/store/operators';

/** Who may not order may not pay either, wherever the address comes from. On a reload the user is not known yet. */
export const mayPay: CanActivateFn = () => {
  const { mayOrder } = inject(Permissions);
  const alertService = inject(AlertService);
  const router = inject(Router);
  if (mayOrder()) return true;
  return inject(Store)
    .select(selectAuthUser)
    .pipe(
      firstTruthy(),
      map(() => {
        if (mayOrder()) return true;
        alertService.say('error', 'order-history.may-not-pay', { isKept: true });
        return router.parseUrl('/orders');
      }),
    );
};
