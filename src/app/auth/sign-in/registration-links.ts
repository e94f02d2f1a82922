/*
 * Shows a link for each registration page that the settings allow, all with the same text and
 * tracking data. The list is computed from the settings in the store, so it follows when they
 * change.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { SelfRegistrationAccountType } from '#app/api/settings/types';
import { selectSettingsData } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { MarkedText } from '#app/ui/marked-text/marked-text';

/**
 * A type without an entry gives undefined, which the filter in pages drops.
 */
const selfRegistrationPages: Partial<Record<string, string>> = {
  [SelfRegistrationAccountType.CUSTOMER_SELF_REGISTRATION]: '/customer-self-registration',
  [SelfRegistrationAccountType.SIMPLIFIED_SELF_REGISTRATION]:
    '/account/simplified-customer-self-registration',
};

/** The ways to an account of one's own, as far as the country offers them. */
@Component({
  selector: 'kav-registration-links',
  imports: [MarkedText, RouterLink],
  template: `
    @for (page of pages(); track page) {
      <a class="login__link" [attr.data-tracking]="tracking" [routerLink]="page">
        <kav-marked-text text="account.login.self-registration" />
      </a>
    }
  `,
  host: { class: 'login__other' },
})
export class RegistrationLinks {
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  protected readonly tracking = trackingData('link_click', 'Create account', 'Login');
  /**
   * Each entry is a path or something that is not a string, such as false for a switch that is
   * off. With only self-registration on and the type CUSTOMER_SELF_REGISTRATION, the list is
   * ['/customer-self-registration']. Without a type it stays empty.
   */
  protected readonly pages = computed(() => {
    const settings = this.settings();
    return [
      settings.isAnonymousUserOutletRegistrationEnabled && '/create-account',
      settings.isCustomerSelfRegistrationEnabled &&
        selfRegistrationPages[settings.customerSelfRegistrationType ?? ''],
    ].filter((page) => typeof page === 'string');
  });
}
