/*
 * Shows the account facts of the user it is given, inside a section that folds, with the password
 * part beneath them. The user and the folded state come from the parent, while settings,
 * connection and representative are read from the store as signals. Rows without a value are left
 * out.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { selectOutletWithRepresentative } from '#app/core/auth-state/selectors';
import { isOutletUser } from '#app/core/session/sides';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { ProfileFact } from '../page/profile-fact';
import { ProfileSection } from '../page/profile-section';
import { SupportHint } from '../page/support-hint';
import { PasswordSection } from './password-section';

/** Whose account it is, and its password. */
@Component({
  selector: 'kav-profile-account-info',
  imports: [PasswordSection, ProfileFact, ProfileSection, SupportHint],
  template: `
    <kav-profile-section
      description="account.profile.account-info.description"
      icon="lock"
      title="account.profile.account-info.title"
      [isExpanded]="isExpanded()"
      (toggleExpand)="toggleExpand.emit()"
    >
      @if (outletId(); as id) {
        <kav-profile-fact name="account.profile.account-info.id">{{ id }}</kav-profile-fact>
      }
      <kav-profile-fact name="account.profile.account-info.username">
        <kav-support-hint pageName="Profile_Account_Info" text="account.profile.account-info.username-help" />
        {{ user().userName }}
      </kav-profile-fact>
      @if (representative(); as person) {
        <kav-profile-fact name="account.profile.account-info.sales-representative">
          {{ person.ruvRepresentativeName }} <bdi dir="ltr">{{ person.ruvRepresentativePhoneNumber }}</bdi>
        </kav-profile-fact>
      }
      @if (isOnline()) {
        <kav-profile-password [user]="user()" />
      }
    </kav-profile-section>
  `,
})
export class AccountInfo {
  private readonly store = inject(Store);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  readonly isExpanded = input.required<boolean>();
  readonly user = input.required<CurrentUser>();
  /**
   * Only passes the click on. `isExpanded` is an input, so the section opens or closes when the
   * parent changes it.
   */
  readonly toggleExpand = output();

  /**
   * Going offline removes the password part from the page, and coming back creates it anew.
   */
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  /**
   * Needs the store setting, a user of an outlet and an id. While the settings are not loaded, or
   * if any link to the outlet is missing, the result is undefined and the row is left out.
   */
  protected readonly outletId = computed(() => {
    const isShown = this.storeSettings()?.showOutletOuterIdOnCustomerProfilePage;
    return isShown && isOutletUser(this.user().userType) ? this.user().contact?.outlet?.outerId : undefined;
  });
  /**
   * Name and phone number share one row. The number stands in a left-to-right `bdi`, so its plus
   * sign and digits keep their order in right-to-left languages.
   */
  protected readonly representative = this.store.selectSignal(selectOutletWithRepresentative);
}
