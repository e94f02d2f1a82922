import type { NavigationExtras } from '@angular/router';

/** Where the user goes on after an order, a payment or the end of one, for `Router.navigate`. */
export interface WayOn {
  page: string[];
  extras?: NavigationExtras;
}
