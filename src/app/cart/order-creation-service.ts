import { Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { CartValidationResult } from '#app/api/carts/types';

/** How the back office judged the order that the user is about to place, for the frame around the checkout. */
@Service()
export class OrderCreationService {
  readonly currentResponse = new BehaviorSubject<{ taxDetails: CartValidationResult } | null>(null);
  /** The last digital payment has failed; null before the first. */
  readonly paymentFailedErrorFlag = new BehaviorSubject<boolean | null>(null);
}
