/*
 * Builds its form from the list of fields that the settings and the country's rules call for, and
 * turns the typed values into one customer for the flow's `register`. Fields, captions and
 * controls share the same control names, so a change to the list carries through to all of them.
 * The settings are read once, when the page is created.
 */
import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { GenerationBlocked } from '#app/auth/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectSettingsData } from '#app/core/settings/selectors';
import { cleanCode, cleanIdentifier } from '#app/core/text/string-helpers';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { judgeIdentifier } from '#app/ui/validators/judge-as';
import { MissingFields } from '../fields/missing-fields';
import { phoneRule } from '../fields/phone-rule';
import { RegistrationField } from '../fields/registration-field';
import { HaveAccount } from '../have-account';
import { identifierPattern, SignUpField, signUpFields } from './sign-up-fields';
import { SimplifiedFlow } from './simplified-flow';

/** Asks for what the sales team has given to the outlet. */
@Component({
  selector: 'kav-simplified-customer-sign-up',
  imports: [
    AlertComponent,
    ButtonComponent,
    GenerationBlocked,
    HaveAccount,
    MissingFields,
    Mark,
    MarkedText,
    ReactiveFormsModule,
    RegistrationField,
    TranslatePipe,
  ],
  templateUrl: './sign-up.html',
})
export class SignUp {
  private readonly modalService = inject(ModalService);
  private readonly phone = phoneRule(true);
  private readonly settings = inject(Store).selectSignal(selectSettingsData)();
  protected readonly flow = inject(SimplifiedFlow);

  protected readonly rules = injectCountryRules();
  protected readonly fields = signUpFields(this.settings, this.rules);
  protected readonly isPhoneReferralCode = this.flow.isPhoneReferralCode();
  protected readonly phoneHints = this.phone.hints;
  protected readonly phoneExample = this.phone.example;
  /**
   * Calls a method that reads the settings, the rules and `isPhoneReferralCode`, so these have to
   * be initialised above it.
   */
  protected readonly introduction = this.introductionText();
  /** The field that it stands above; it may stand above all that the page says. */
  protected readonly introductionAt = this.isPhoneReferralCode ? -1 : Number(!this.rules.activatesById);

  /**
   * Holds controls only for the fields asked for, hence the `Partial`. They start with the flow's
   * last customer, so whoever returns from a later step finds the identifiers filled in.
   */
  protected readonly form = new FormGroup<Partial<Record<SignUpField['control'], FormControl<string>>>>(
    Object.fromEntries(
      this.fields.map(({ control, isPhone }) => [
        control,
        new FormControl(this.flow.customer[control] ?? '', {
          nonNullable: true,
          validators: this.validatorsOf(isPhone),
        }),
      ]),
    ),
  );

  protected readonly captions = Object.fromEntries(
    this.fields.map(({ control, name }) => [
      control,
      `account.simplified-customer-self-registration.sign-up.${name}`,
    ]),
  );

  protected submit(): void {
    if (this.form.invalid) return;
    const typed = this.form.getRawValue();
    const username = cleanIdentifier(typed.username ?? '');
    const code = cleanCode(typed.referralCode ?? '');
    // Who has an id is asked for a code all the same.
    const isPhone = this.isPhoneReferralCode && !this.rules.activatesById;
    // A phone that serves as the code is brought into the form of a number; any other code is only
    // cleaned.
    const referralCode = isPhone ? this.phone.numberIn(code) : code;
    // With phone referral codes there is no separate phone field, so the one value is sent under
    // both names.
    const phoneNumber = this.isPhoneReferralCode
      ? referralCode
      : this.phone.numberIn(typed.phoneNumber ?? '');
    // An empty number is left out altogether, since spreading an empty string adds no key. The
    // flow falls back to the number in the reply with `??`, which an empty string would block.
    void this.flow.register({ ...(phoneNumber && { phoneNumber }), referralCode, username });
  }

  protected readTerms(): void {
    this.modalService.toggleModal(ModalId.termsAndConditions, true, null);
  }

  /**
   * A phone is judged by the phone rule, identifiers in countries that activate by id by the
   * shared pattern, and anything else only has to be filled in.
   */
  private validatorsOf(isPhone = false) {
    if (isPhone) return [Validators.required, this.phone.validator];
    return this.rules.activatesById
      ? [Validators.required, judgeIdentifier([Validators.pattern(identifierPattern)])]
      : Validators.required;
  }

  /**
   * Picks the key by what is asked for: the plain `title-2`, or with phone referral codes
   * `title-2-tally-number` or `title-2-phoneNumAsRefCode`.
   */
  private introductionText(): string {
    const text = 'account.simplified-customer-self-registration.sign-up.title-2';
    if (!this.isPhoneReferralCode || this.rules.activatesById) return text;
    const isTally = this.settings.useSemIDInSimplifiedSelfRegistrationAccount;
    return text + (isTally ? '-tally-number' : '-phoneNumAsRefCode');
  }
}
