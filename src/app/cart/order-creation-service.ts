import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { BehaviorSubject } from 'rxjs';
import type { CartValidationResult } from '#app/api/carts/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { signedOut } from '#app/core/session/signed-in';
import { cartOrdered } from './store/actions';
import { cartOfflineOrdered } from './store/offline-actions';

/** How the back office judged the order that the user is about to place, for the frame around the checkout. */
@Service()
export class OrderCreationService {
  readonly currentResponse = new BehaviorSubject<{ taxDetails: CartValidationResult } | null>(null);
  /** The last digital payment has failed; null before the first. */
  readonly paymentFailedErrorFlag = new BehaviorSubject<boolean | null>(null);

  constructor() {
    // The next user of the device has nothing to do with it.
    signedOut().subscribe(() => this.currentResponse.next(null));
    // The next order has a payment of its own.
    inject(Actions)
      .pipe(ofType(authUserLogout, cartOrdered, cartOfflineOrdered))
      .subscribe(() => this.paymentFailedErrorFlag.next(null));
  }
}
