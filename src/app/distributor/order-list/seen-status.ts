import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';

const receivers: readonly (UserType | null)[] = [
  UserType.Distributor,
  UserType.SubDistributor,
  UserType.OpcoDistributor,
];

/** Everybody reads "Sent to distributor" but the distributor himself, to whom such an order is new. */
@Service()
export class SeenStatus {
  private readonly userType = inject(Store).selectSignal(selectUserType);

  /** The code of the text and the sign that he sees. */
  of(code: string): string {
    return receivers.includes(this.userType()) ? code.replace(/^sent-to-distributor\./, 'new-order.') : code;
  }
}
