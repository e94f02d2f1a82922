/*
 * Sends a new contact to the server and, once the change holds, writes it to the user in the
 * store. What differs between phone and e-mail comes from `contactWays`. Where a code is needed,
 * send() is called twice, first without and then with the code, and only the second call touches
 * the store.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { map, Observable, tap } from 'rxjs';
import { settleAsDone } from '#app/api/lost-answer';
import type { AccountReply, CurrentUser } from '#app/api/security/types';
import { UserService } from '#app/auth/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { FeaturesService } from '#app/core/features/features-service';
import { type ContactMethod, contactWays } from './contact-method';

/** Changes the user's phone number and e-mail address, and lets all pages know. */
@Service()
export class ContactChanges {
  private readonly patience = tellDoubt(inject(AlertService));
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly userService = inject(UserService);

  needsCode(method: ContactMethod): boolean {
    return this.features[contactWays[method].codeFeature];
  }

  send(method: ContactMethod, contact: string, code?: string): Observable<AccountReply> {
    const { change, read } = contactWays[method];
    const request = change(this.userService, contact, code);
    // With codes on, a call without a code gives false and returns the bare request. A call with a
    // code, or one for a contact that needs none, gives true.
    const isLast = code !== undefined || !this.needsCode(method);
    if (!isLast) return request;
    // A code serves once: after a lost answer it would be refused.
    const hasArrived = ({ user }: { user: CurrentUser }) => read(user) === contact;
    // After a lost answer the user that was read again can come through here instead of a reply.
    // It is mapped to a success, so callers deal with one shape. A refusal passes unchanged and is
    // not kept.
    return settleAsDone(request, this.userService.getUser(), hasArrived, this.patience).pipe(
      map((reply) => ('user' in reply ? { succeeded: true } : reply)),
      tap(({ succeeded }) => succeeded && this.keep(method, contact)),
    );
  }

  private keep(method: ContactMethod, contact: string): void {
    const user = this.user();
    // Later numbers or addresses survive: phones `[a, b]` with the new contact `c` become `[c,
    // b]`.
    if (user) this.store.dispatch(authUserEdit({ ...user, ...contactWays[method].write(user, contact) }));
  }
}
