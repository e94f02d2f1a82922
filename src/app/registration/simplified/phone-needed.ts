/*
 * Shows a plain page for the dead end that the flow's `register` reaches when a refused phone
 * referral code comes back with no phone number. It sends no request itself: its one button sets
 * the shared flow back to `sign-up`, which also clears a standing alert.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { SimplifiedFlow } from './simplified-flow';

/** The server has no phone number for the outlet, and only the sales team can add one. */
@Component({
  selector: 'kav-theme-nx-simplified-phone-no-needed',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <h1>{{ 'account.simplified-customer-self-registration.errors.phone_number_needed' | translate }}</h1>
    <p>{{ 'account.simplified-customer-self-registration.sign-up.title-3-phoneNoNeeded' | translate }}</p>
    <kav-button
      buttonType="button"
      modifier="rounded responsive common bigFont"
      pageName="Create Account"
      [caption]="'account.self-registration.btn-back' | translate"
      (kavClick)="flow.goTo('sign-up')"
    />
  `,
  host: { class: 'login' },
})
export class PhoneNeeded {
  protected readonly flow = inject(SimplifiedFlow);
}
