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
import { ContactMethod } from './contact-method';

/** Changes the user's phone number and e-mail address, and lets all pages know. */
@Service()
export class ContactChanges {
  private readonly patience = tellDoubt(inject(AlertService));
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly userService = inject(UserService);

  /** Whether the change holds only once the user has typed the code that goes to the new contact. */
  needsCode(method: ContactMethod): boolean {
    const { ChangePhoneNumberVerificationSms, ChangeEmailAddressVerificationEmail } = this.features;
    return method === 'Phone' ? ChangePhoneNumberVerificationSms : ChangeEmailAddressVerificationEmail;
  }

  send(method: ContactMethod, contact: string, code?: string): Observable<AccountReply> {
    const request =
      method === 'Phone'
        ? this.userService.changePhone(contact, code)
        : this.userService.changeEmail(contact, code);
    const isLast = code !== undefined || !this.needsCode(method);
    if (!isLast) return request;
    // A code serves once: after a lost answer it would be refused.
    const hasArrived = ({ user }: { user: CurrentUser }) => reaches(user, method, contact);
    return settleAsDone(request, this.userService.getUser(), hasArrived, this.patience).pipe(
      map((reply) => ('user' in reply ? { succeeded: true } : reply)),
      tap(({ succeeded }) => succeeded && this.keep(method, contact)),
    );
  }

  private keep(method: ContactMethod, contact: string): void {
    const user = this.user();
    if (user) this.store.dispatch(authUserEdit({ ...user, ...contactOf(user, method, contact) }));
  }
}

const reaches = ({ email, emails, phones }: CurrentUser, method: ContactMethod, contact: string): boolean =>
  (method === 'Phone' ? phones?.[0] : email || emails?.[0]) === contact;

function contactOf(user: CurrentUser, method: ContactMethod, contact: string): Partial<CurrentUser> {
  if (method === 'Phone') return { phones: [contact, ...(user.phones ?? []).slice(1)] };
  return { email: contact, ...(user.emails && { emails: [contact, ...user.emails.slice(1)] }) };
}
