/*
 * Creates and removes child accounts and finds out what became of a change whose answer leaves
 * doubt. Both ways go through `change()`, which gets the request and a test that recognises the
 * wanted outcome in the list of everybody. After a creation, listeners of `created$` are told to
 * load again; after a removal, the stored list is shortened here. Failures do not reject but come
 * back as the result.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, map, type Observable, Subject } from 'rxjs';
import { ApiContactService } from '#app/api/child-contacts/client';
import type { ChildContact, NewChildContact } from '#app/api/child-contacts/types';
import { settleOnce } from '#app/api/lost-answer';
import { authUserGetChildContactsSuccess } from '#app/core/auth-state/actions';
import { selectChildContactsSearchResult, selectContactOutlet } from '#app/core/auth-state/selectors';
import { AlertService } from '#app/core/messages/alert-service';
import { explainFailure } from '#app/core/messages/explain-failure';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { compactPhone } from '#app/ui/phone-number/phone-number';

/** The server says in words what somebody else has already. */
const taken = {
  phone: 'Phone number is already registered.',
  email: 'Email is already registered.',
};

type TakenField = keyof typeof taken;

/** Creates accounts under that of the signed-in user, and takes them away. */
@Service()
export class ChildAccounts {
  private readonly alertService = inject(AlertService);
  private readonly childContacts = inject(ApiContactService);
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly result = this.store.selectSignal(selectChildContactsSearchResult);

  /**
   * Asks without a keyword, so an account is found even if the list on the page is narrowed by a
   * search.
   */
  private readonly everybody = this.childContacts
    .getChildContactsNow({ take: 999, skip: 0 })
    .pipe(map(({ childContacts }) => childContacts));

  /** Somebody has a new account, also when the dialog that asked for it is closed by now. */
  readonly created$ = new Subject<void>();

  /** Answers with the field that somebody else has already; the strip tells all other failures. */
  async create(contact: Omit<NewChildContact, 'outlets'>): Promise<'created' | 'failed' | TakenField> {
    const outlets = [{ accessLevel: 'Unrestricted' as const, id: this.outlet()?.outerId ?? '' }];
    // Must be read before the request. With Eva known as 'c-1', an Ida 'c-2' found later counts as
    // created, while a namesake who was listed before does not.
    const known = this.result()?.childContacts.map(({ id }) => id) ?? [];
    const isCreated = (everybody: readonly ChildContact[]) =>
      everybody.some((other) => !known.includes(other.id) && isFor(other, contact));
    try {
      await this.change(this.childContacts.save({ ...contact, outlets }), isCreated);
    } catch (failure) {
      // A refusal may also follow from an earlier press that did succeed; it gets here only if
      // `change()` has not settled it as done.
      const field = takenField(failure as HttpErrorResponse);
      // A taken field is left to the caller to show, so no alert is raised for it.
      if (!field) explainFailure(this.alertService, failure as HttpErrorResponse);
      return field ?? 'failed';
    }
    this.created$.next();
    return 'created';
  }

  /** Tells whether the account is gone; then it has left the list, too. */
  async remove({ id }: ChildContact): Promise<boolean> {
    // Judges by the id alone, so an account that is already gone counts as removed, whoever
    // removed it.
    const isGone = (everybody: readonly ChildContact[]) => !everybody.some((contact) => contact.id === id);
    try {
      await this.change(this.childContacts.delete(id), isGone);
    } catch (failure) {
      explainFailure(this.alertService, failure as HttpErrorResponse);
      return false;
    }
    const others = this.result()?.childContacts.filter((contact) => contact.id !== id) ?? [];
    // Puts the shorter list into the store as if it had just been loaded, which saves a request
    // and updates whoever selects it.
    this.store.dispatch(authUserGetChildContactsSuccess({ childContacts: others }));
    return true;
  }

  private change(
    request: Observable<unknown>,
    isDone: (everybody: readonly ChildContact[]) => boolean,
  ): Promise<unknown> {
    // An alert from an earlier try would otherwise remain beside the outcome of this one.
    this.alertService.reset();
    return firstValueFrom(settleOnce(request, this.everybody, isDone, tellDoubt(this.alertService)));
  }
}

/**
 * Needs both status 400 and the known sentence, which may stand anywhere in the body. A body that
 * is an object turns into '[object Object]' and matches nothing. If both sentences occur, the
 * phone wins, being listed first.
 */
const takenField = ({ error, status }: HttpErrorResponse): TakenField | undefined =>
  (Object.keys(taken) as TakenField[]).find((name) => status === 400 && String(error).includes(taken[name]));

/**
 * Both names must be equal to the letter. The stored phones are compacted and the wanted one is
 * not, so callers must pass it compact: '+420 777 111 333' then matches '+420777111333'. Without a
 * wanted phone the names decide. The email is not compared.
 */
const isFor = (
  { firstName, lastName, phones = [] }: ChildContact,
  wanted: Omit<NewChildContact, 'outlets'>,
): boolean =>
  firstName === wanted.firstName &&
  lastName === wanted.lastName &&
  (!wanted.phone || phones.some((phone) => compactPhone(phone) === wanted.phone));
