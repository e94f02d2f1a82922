import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, Subject } from 'rxjs';
import { ApiContactService } from '#app/api/child-contacts/client';
import type { ChildContact, NewChildContact } from '#app/api/child-contacts/types';
import { authUserGetChildContactsSuccess } from '#app/core/auth-state/actions';
import { selectChildContactsSearchResult, selectContactOutlet } from '#app/core/auth-state/selectors';
import { AlertService } from '#app/core/messages/alert-service';
import { explainFailure } from '#app/core/messages/explain-failure';
import { tellFailure } from '#app/core/messages/tell-failure';

/** The server says in words what somebody else has already. */
const taken = {
  phone: 'Phone number is already registered.',
  email: 'Email is already registered.',
};

export type TakenField = keyof typeof taken;

/** Creates accounts under that of the signed-in user, and takes them away. */
@Service()
export class ChildAccounts {
  private readonly alertService = inject(AlertService);
  private readonly childContacts = inject(ApiContactService);
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly result = this.store.selectSignal(selectChildContactsSearchResult);

  /** Somebody has a new account, also when the dialog that asked for it is closed by now. */
  readonly created$ = new Subject<void>();

  /** Answers with the field that somebody else has already; the strip tells all other failures. */
  async create(contact: Omit<NewChildContact, 'outlets'>): Promise<'created' | 'failed' | TakenField> {
    const outlets = [{ accessLevel: 'Unrestricted' as const, id: this.outlet()?.outerId ?? '' }];
    try {
      await firstValueFrom(this.childContacts.save({ ...contact, outlets }));
      this.created$.next();
      return 'created';
    } catch (failure) {
      const { error, status } = failure as HttpErrorResponse;
      const fields = Object.keys(taken) as TakenField[];
      const field = fields.find((name) => status === 400 && String(error).includes(taken[name]));
      if (!field) explainFailure(this.alertService, failure as HttpErrorResponse);
      return field ?? 'failed';
    }
  }

  /** Tells whether the account is gone; then it has left the list, too. */
  async remove({ id }: ChildContact): Promise<boolean> {
    try {
      await firstValueFrom(this.childContacts.delete(id).pipe(tellFailure(this.alertService)));
    } catch {
      return false;
    }
    const others = this.result()?.childContacts.filter((contact) => contact.id !== id) ?? [];
    this.store.dispatch(authUserGetChildContactsSuccess({ childContacts: others }));
    return true;
  }
}
