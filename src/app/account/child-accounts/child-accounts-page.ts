/*
 * Lists the child accounts from the store and opens the dialog that adds or removes one. Loading
 * is a dispatched action: the contacts come back through a selector, while a failure is read from
 * the stream of actions. The page loads when it is created, when a search is submitted, when the
 * user tries again and when `ChildAccounts` reports a new account. The template shows a failure
 * before any contacts, and a skeleton as long as there is neither.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { ChildContact } from '#app/api/child-contacts/types';
import { authUserGetChildContacts, authUserGetChildContactsError } from '#app/core/auth-state/actions';
import { selectChildContactsSearchResult, selectUserType } from '#app/core/auth-state/selectors';
import { fullName } from '#app/core/language/names-and-places';
import { isOutletUser } from '#app/core/session/sides';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { SubmittedSearch } from '../documents/submitted-search';
import { ChildAccounts } from './child-accounts';

/** The people who order under the account of the signed-in user. */
@Component({
  selector: 'kav-manage-account-page',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    EmptyState,
    FailedLoad,
    Icon,
    PageContent,
    SubmittedSearch,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'account.manage-account.title' | translate }}</h1>
          <kav-button
            buttonType="button"
            icon="self-reg"
            modifier="rounded common responsive centered"
            pageName="manage-account"
            [caption]="'account.manage-account.add-new-account' | translate"
            [disabled]="isDistributorMode()"
            [iconLeft]="true"
            (kavClick)="createNewAccount()"
          />
        </header>
        <div class="toolbar">
          <kav-submitted-search
            class="toolbar__search"
            placeholder="account.manage-account.search-account"
            [control]="query"
            (asked)="search()"
          />
        </div>
        @if (hasFailed()) {
          <kav-failed-load pageName="manage-account" (tryAgain)="load()" />
        } @else if (found(); as contacts) {
          <ul class="contacts">
            @for (contact of contacts; track contact.id) {
              <li class="contacts__contact">
                <span class="contacts__name">
                  <b>{{ fullName(contact) }}</b>
                  @if (contact.phones?.[0]; as phone) {
                    <a class="contacts__phone reach" [href]="'tel:' + phone">
                      <kav-icon modifier="icon--s" name="phone" /> <bdi dir="ltr">{{ phone }}</bdi>
                    </a>
                  }
                </span>
                <kav-button
                  buttonType="button"
                  icon="delete"
                  modifier="rectangle-large light"
                  pageName="manage-account"
                  [caption]="'account.manage-account.remove' | translate"
                  [iconLeft]="true"
                  [label]="('account.manage-account.remove' | translate) + ' ' + fullName(contact)"
                  (kavClick)="removeAccount(contact)"
                />
              </li>
            }
          </ul>
          @if (!contacts.length) {
            <kav-empty-state title="account.manage-account.no-child-contacts" />
          }
        } @else {
          <div class="skeleton contacts__coming"></div>
        }
      </kav-content>
    </kav-base-page>
  `,
  styles: `
    .contacts__contact {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-3);
      padding-block: var(--space-3);
      border-block-end: 1px solid var(--color-line);
    }
    .contacts__name {
      overflow-wrap: anywhere;
    }
    .contacts__phone {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    .contacts__coming {
      block-size: 9rem;
    }
  `,
})
export class ChildAccountsPage {
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly result = this.store.selectSignal(selectChildContactsSearchResult);
  private readonly userType = this.store.selectSignal(selectUserType);

  /**
   * A template sees members of its class, not imports, hence this field.
   */
  protected readonly fullName = fullName;
  /**
   * What is being typed. It becomes the keyword of a load in `search()` and not before.
   */
  protected readonly query = new FormControl('', { nonNullable: true });
  /**
   * `undefined` means that no result is there yet and shows the skeleton; an empty list is a
   * result and shows the empty state.
   */
  protected readonly found = computed(() => this.result()?.childContacts);
  /**
   * True for anybody who is not an outlet user; the button for a new account is then disabled.
   */
  protected readonly isDistributorMode = computed(() => !isOutletUser(this.userType()));
  /**
   * The latest of the two actions decides: an error turns this on, and the next request turns it
   * off again, so trying again removes the message at once. Success needs no part in it, as a
   * request has gone before. Until the first action it is `undefined`, which counts as not failed.
   * Actions are not replayed, so this must be subscribed before the constructor dispatches the
   * first load.
   */
  protected readonly hasFailed = toSignal(
    inject(Actions).pipe(
      ofType(authUserGetChildContacts, authUserGetChildContactsError),
      map(({ type }) => type === authUserGetChildContactsError.type),
    ),
  );

  /** Later loads ask for the same. */
  private keyword?: string;

  constructor() {
    // Comes after the fields are set, so that `hasFailed` hears of this request too. The
    // subscription below needs the constructor as well: `takeUntilDestroyed()` without an argument
    // works only where `inject` does.
    this.load();
    inject(ChildAccounts)
      .created$.pipe(takeUntilDestroyed())
      .subscribe(() => this.load());
  }

  protected load(): void {
    // Asks for up to 999 contacts from the start, as the page has no paging. Before the first
    // search the keyword is `undefined`.
    this.store.dispatch(authUserGetChildContacts({ take: 999, skip: 0, keyword: this.keyword }));
  }

  protected search(): void {
    // Kept apart from the field, so that trying again or a new account repeats the submitted
    // search. With 'Eva' submitted and 'Evan' half typed, a reload still asks for 'Eva'.
    this.keyword = this.query.value;
    this.load();
  }

  protected createNewAccount(): void {
    // Without a contact the dialog asks for a new account.
    this.modalService.toggleModal(ModalId.manageChildAccount, true);
  }

  protected removeAccount(childContact: ChildContact): void {
    // The contact makes the same dialog ask whether to remove it. No reload is needed afterwards,
    // because `ChildAccounts` takes the removed contact out of the stored list itself.
    this.modalService.toggleModal(ModalId.manageChildAccount, true, { childContact });
  }
}
