/*
 * Prepares what the page shows around the entry of the code: the phone number in hidden form, the
 * support contacts, and whether the outlet may change the number. The number and the kind of
 * referral come from SimplifiedFlow, which the parent component provides for its steps, while the
 * rest depends on the settings and the country.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectSettingsData } from '#app/core/settings/selectors';
import { hidePhone, leftToRight } from '#app/core/text/string-helpers';
import { AccordionComponent } from '#app/ui/accordion/accordion';
import { BackButton } from '#app/ui/back-button/back-button';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { Question } from '#app/ui/modals/question/question';
import { RegistrationCodeStep } from '../codes/registration-code-step';
import { supportContacts } from '../support-contacts';
import { SimplifiedFlow } from './simplified-flow';

/** Takes the code that has gone to the outlet's phone. */
@Component({
  selector: 'kav-simplified-customer-sms-verification',
  imports: [
    AccordionComponent,
    BackButton,
    Mark,
    MarkedText,
    ModalComponent,
    Question,
    RegistrationCodeStep,
    TranslatePipe,
  ],
  templateUrl: './sms-verification.html',
})
export class SmsVerification {
  /**
   * Kept as a signal, so that `canChangeNumber` is worked out again when the settings change.
   */
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  protected readonly flow = inject(SimplifiedFlow);

  /**
   * Injects the store inside, so it has to run while the fields are being set up.
   */
  protected readonly contacts = supportContacts();
  protected readonly activatesById = injectCountryRules().activatesById;
  /**
   * Belongs to this instance: whoever comes back to the step finds it off again.
   */
  protected readonly isOtherNumber = signal(false);
  protected readonly maskedNumber = computed(() => leftToRight(hidePhone(this.flow.phoneNumber())));
  /** Where the number identifies the outlet, only the sales team can change it. */
  protected readonly canChangeNumber = computed(
    () => !this.flow.isPhoneReferralCode() && !this.settings().useSemIDInSimplifiedSelfRegistrationAccount,
  );
}
