/*
 * Gathers what the account menu shows: links to the profile sections, a mode switch, a sign-out
 * action and the tracking text for each. The store's signals and the permission check feed
 * computed values, so the menu follows a change of user or connection without being rebuilt.
 * Leaving the session is left to `SignOut`, and closing is only announced through `closed`, since
 * no state here says whether the menu is open.
 */
import { CdkTrapFocus } from '@angular/cdk/a11y';
import { Component, computed, inject, output, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { UserType } from '#app/api/security/types';
import { Permissions } from '#app/core/session/permissions';
import { selectUserContact, selectUserType } from '#app/core/auth-state/selectors';
import { selectOnline } from '#app/core/settings/selectors';
import { ModeSwitcher } from '#app/offline/index';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { closeOnRequest } from '#app/ui/float/close-request';
import { Icon } from '#app/ui/icon/icon';
import { SignOut } from './sign-out';

/** Sections of the profile: text, icon, and what the tag manager calls them. */
const sections = {
  account: ['shared.desktop-menu.account-info', 'lock', 'Account Information'],
  personal: ['shared.desktop-menu.personal-info', 'profile', 'Personal Information'],
  language: ['shared.desktop-menu.language', 'world', 'Language'],
  notifications: ['shared.desktop-menu.notifications', 'notifications', 'Notifications'],
  'open-invoices': ['shared.desktop-menu.open-invoices', 'invoice-receipt-icon', 'open-invoices'],
} as const;

/**
 * The type admits null so that `includes` accepts a user type that is not known yet; null is not
 * in the list, so such a user gets the switch.
 */
const withoutModeSwitch: readonly (UserType | null)[] = [
  UserType.Distributor,
  UserType.SubDistributor,
  UserType.VanSalesMan,
];

/** Leads to the user's own pages and out of the session; it slides in beside the page on wide screens. */
@Component({
  selector: 'kav-desktop-menu',
  imports: [ButtonComponent, CdkTrapFocus, Icon, ModeSwitcher, RouterLink, TranslatePipe],
  templateUrl: './account-menu.html',
  styleUrl: './account-menu.css',
  encapsulation: ViewEncapsulation.None,
})
export class AccountMenu {
  private readonly store = inject(Store);
  private readonly contact = this.store.selectSignal(selectUserContact);
  private readonly userType = this.store.selectSignal(selectUserType);
  /**
   * The function is kept here uncalled and runs inside `entries`. It is then called as a member of
   * this class, so it must not rely on `this` being the permissions service.
   */
  private readonly canUserAccessOpenItem = inject(Permissions).maySeeOpenInvoices;

  readonly closed = output();

  protected readonly signOut = inject(SignOut);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  /** The others have no work without the network. Sub-distributors who order find it in the menu of phones. */
  protected readonly hasModeSwitch = computed(() => !withoutModeSwitch.includes(this.userType()));
  protected readonly isParentContact = computed(() => this.contact()?.isParentContact);
  /**
   * Entries keep the order in which `sections` is written. A user without the permission gets the
   * first four, and one with it gets `open-invoices` as the fifth.
   */
  protected readonly entries = computed(() =>
    Object.entries(sections)
      .filter(([section]) => section !== 'open-invoices' || this.canUserAccessOpenItem())
      .map(([section, [text, icon, name]]) => ({ section, text, icon, tracking: trackingOf(name) })),
  );
  protected readonly signOutTracking = trackingOf('Sign Out');

  constructor() {
    closeOnRequest(
      () => true,
      () => this.closed.emit(),
    );
  }
}

/**
 * A constant below the class is early enough, because the field initialisers that call it run only
 * when a menu is created, after the whole module has been evaluated.
 */
const trackingOf = (name: string): string => trackingData('Link_click', name, 'Desktop Menu');
