/*
 * Builds a form from the fields that the settings and the country call for, and registers an
 * outlet with what is typed into it. A submit first settles the terms, then reduces the form to a
 * plain record of values, and the keys of that record decide between the full and the simplified
 * request. Both ways send through the same FormRequest and end either in complete, which empties
 * the form and shows the result, or in an explanation of the refusal. The form is a signal that is
 * rebuilt when fields or rules change, so code has to read it afresh and not hold on to an old
 * one.
 */
import { Component, computed, inject, linkedSignal, signal, untracked } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { RegistrationForm } from '#app/api/registration/types';
import { UserType } from '#app/api/security/types';
import { AuthenticationService, SignInService } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { selectUserType } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { SelectComponent } from '#app/ui/select/select';
import { AcceptTerms, demandTerms } from '../accept-terms';
import { askedTwice } from '../asked-twice';
import { FormRules } from '../customer/customer-fields';
import { MissingFields } from '../fields/missing-fields';
import { phoneRule } from '../fields/phone-rule';
import { RegistrationField } from '../fields/registration-field';
import { FormRequest } from '../form-request';
import { HaveAccount } from '../have-account';
import { captionsOf, FieldType, OutletField } from '../outlet-fields';
import { customerTypes, filledIn, OutletForm, outletForm } from './outlet-form';
import { OutletRegistrationService } from './outlet-registration-service';
import { isRegistered, RefusedOutlet } from './refused-outlet';
import { RegisteredOutlet } from './registered-outlet';

/** With no more than these, the outlet gets a link by which it confirms the rest. */
const simplifiedFields = ['OutletEmail', 'OutletExternalId', 'Tin'];

/** Registers a new outlet, for its owner or by whoever looks after it. */
@Component({
  selector: 'app-self-registration',
  imports: [
    AcceptTerms,
    AlertComponent,
    BackButton,
    ButtonComponent,
    HaveAccount,
    Icon,
    MissingFields,
    ReactiveFormsModule,
    RegisteredOutlet,
    RegistrationField,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './outlet-registration.html',
  styles: `
    .button--link {
      justify-self: start;
    }
  `,
})
export class OutletRegistration {
  private readonly alertService = inject(AlertService);
  private readonly analyticService = inject(AnalyticService);
  private readonly authenticationService = inject(AuthenticationService);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly outletRegistrationService = inject(OutletRegistrationService);
  private readonly refusedOutlet = inject(RefusedOutlet);
  private readonly country = injectCountryRules();
  private readonly signInService = inject(SignInService);
  private readonly textOf = injectTexts();
  private readonly translateService = inject(TranslateService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly userType = inject(Store).selectSignal(selectUserType);

  protected readonly FieldType = FieldType;
  protected readonly customerTypes = computed(() =>
    Object.entries(customerTypes).map(([value, key]) => ({
      value,
      name: this.textOf(`account.self-registration.customer-types.${key}`),
    })),
  );
  protected readonly inputTypes: Partial<Record<number, string>> = {
    [FieldType.Email]: 'email',
    [FieldType.Phone]: 'tel',
    [FieldType.Password]: 'password',
  };
  /**
   * Gives undefined for null and for a value that is not among the customer types.
   */
  protected readonly typeOf = (value: string | null) =>
    this.customerTypes().find((type) => type.value === value);
  /**
   * One phone rule serves both ends: its validator judges the field through rules(), and its
   * numberIn turns the typed text into the number that is sent. Replacing only one of them could
   * let through a number that is then sent in another shape.
   */
  protected readonly phone = phoneRule();
  protected readonly request = new FormRequest();

  /**
   * Has to stand above shownFields and form, because form takes it as its source while the class
   * is being constructed.
   */
  private readonly fields = this.outletRegistrationService.outletRegistrationFields;
  /**
   * A language field is only kept off the page. It stays in fields, so it is still part of the
   * form and of what is sent.
   */
  protected readonly shownFields = computed(() =>
    this.fields().filter(({ type }) => type !== FieldType.Language),
  );
  /**
   * Starts with an empty form, as there is no earlier value yet, and later hands the former form
   * to outletForm so that typed values survive a new list. Being writable, it also lets complete
   * put an empty form in its place.
   */
  protected readonly form = linkedSignal<OutletField[], OutletForm>({
    source: this.fields,
    computation: (fields, before) => {
      // Read outside untracked on purpose: this makes the settings a dependency, so new password
      // options rebuild the form as a new list of fields does. Signals read while the controls are
      // built must not do that.
      const rules = this.rules();
      // The fields hear of their new rules at once.
      return untracked(() => outletForm(fields, rules, before?.value));
    },
  });
  protected readonly captions = computed(() => captionsOf(this.shownFields()));
  /**
   * Kept apart from the form, so a rebuild does not take back a given consent. For the same reason
   * complete has to reset it separately.
   */
  protected readonly acceptTerms = new FormControl(false, { nonNullable: true });

  protected readonly isCompleted = signal(false);
  /**
   * Holds an address only after a simplified registration; a full one sets it back to empty.
   */
  protected readonly confirmedEmail = signal('');
  protected readonly isLastAttempt = signal(false);
  /**
   * Counts the simplified requests that were answered, and goes on counting after a success for as
   * long as the component lives.
   */
  private attemptNumber = 1;

  /** After a reload the user's record comes a little later than the page. */
  protected readonly isVisitorKnown = computed(
    () => this.userType() !== null || !this.signInService.isAuthenticated(),
  );
  /**
   * Anyone with a user type is spared the terms, and so is a visitor in a country that registers
   * without them.
   */
  protected readonly mustAcceptTerms = computed(
    () => !this.userType() && !this.country.registersWithoutTerms,
  );
  protected readonly isHomePage = computed(
    () => Boolean(this.country.salesRepsOnlyRegister) && this.userType() === UserType.SalesRepresentative,
  );

  /**
   * Where consent is still lacking, nothing is sent to the server: demandTerms supplies the error,
   * which is only reported to analytics.
   */
  protected createRegistrationRequest(): Promise<void> | void {
    if (!this.mustAcceptTerms()) {
      this.analyticService.sendFormSubmitInfo(this.form(), 'outletregistration');
    } else if (!this.acceptTerms.value) {
      const error = demandTerms(this.acceptTerms, this.translateService);
      return this.analyticService.sendFormValidationsErrorInfo(error, 'registration form');
    }
    const outlet = filledIn(this.fields(), this.form(), this.phone.numberIn);
    // The match must be exact, and it relies on simplifiedFields being in alphabetical order. Tin,
    // OutletEmail and OutletExternalId sort to the same text and take the short way; with
    // OutletName added, or with Tin missing, the outlet goes through register.
    const isSimplified = Object.keys(outlet).sort().join() === simplifiedFields.join();
    return isSimplified ? this.makeSimplifiedRegistrationRequest(outlet) : this.register(outlet);
  }

  /**
   * Turning the flag back is enough, since complete has already emptied the form.
   */
  protected backToSelfRegistration(): void {
    this.isCompleted.set(false);
  }

  protected logOut(): void {
    void this.authenticationService.logout();
  }

  /** Who registers the outlet of somebody else has no use for his own address. */
  protected autocompleteOf({ name }: OutletField): string {
    // For an owner OutletName gives 'organization' and Tin, which is not in the table, gives
    // 'off'. A user with a type gets 'off' throughout.
    return (!this.userType() && autocomplete[name]) || 'off';
  }

  /**
   * The callback lets a second reply count as a success when it says that the outlet exists,
   * because the request before it may have done the work. A first reply with that error remains a
   * refusal, but one without the dialog.
   */
  private async register(outlet: Record<string, string>): Promise<void> {
    const registration = this.outletRegistrationService.sendOutletRegistrationRequest(
      this.requestFor(outlet),
    );
    const reply = await this.request.send(
      askedTwice(registration, (second) => ({
        ...second,
        isSuccess: second.isSuccess || isRegistered(second),
      })),
    );
    // Without a reply the form keeps what was typed, ready for another try.
    if (!reply) return;
    if (reply.isSuccess) return this.complete();
    // Of one that is registered nobody knows that this has failed.
    if (!isRegistered(reply)) await this.modalService.ask(ModalId.failedOutletRegistration);
    // Comes after the dialog has been answered, so the reasons are put up when the user is back at
    // the form.
    this.refusedOutlet.explain(reply);
  }

  /**
   * Where outlets are known by number, the body is cut down to five keys and carries SemId twice:
   * '7' goes out as SemId and as OutletExternalId. Elsewhere all values go along with acceptTerms,
   * also for users who were not asked.
   */
  private requestFor(outlet: Record<string, string>): RegistrationForm {
    if (!this.country.knowsOutletsByNumber) return { acceptTerms: true, ...outlet };
    const { OutletEmail, OutletName, OutletPhone, SemId } = outlet;
    return { OutletEmail, OutletName, OutletPhone, SemId, OutletExternalId: SemId };
  }

  /**
   * The caller has made sure that exactly these three keys are present, so the empty defaults do
   * not come into play.
   */
  private async makeSimplifiedRegistrationRequest(outlet: Record<string, string>): Promise<void> {
    const { OutletEmail = '', Tin = '', OutletExternalId = '' } = outlet;
    const reply = await this.request.send(
      this.outletRegistrationService.sendSimplifiedRegistrationRequest({
        userEmail: OutletEmail,
        tin: Tin,
        outletExternalId: OutletExternalId,
        attemptNumber: this.attemptNumber,
      }),
    );
    if (!reply) return;
    // Raised on success and refusal alike, but not when there is no reply: a lost first request is
    // repeated as attempt 1, an answered one is followed by attempt 2.
    this.attemptNumber++;
    // Set on each reply, so the flag always speaks of the latest one.
    this.isLastAttempt.set(Boolean(reply.isLastAttempt));
    if (reply.isSuccess) this.complete(OutletEmail);
    else if (reply.isLastAttempt) {
      // On the last attempt this text takes the place of the server's own reasons.
      this.alertService.say('error', 'account.self-registration.validation.last-attempt');
    } else this.refusedOutlet.explain(reply);
  }

  private rules(): FormRules {
    return {
      passwordOptions: this.settings().passwordOptions,
      isEmailUsername: this.features.EmailAndUsernameToBeTheSameInCustomerSelfRegistration,
      phone: this.phone.validator,
    };
  }

  /**
   * The new form gets no earlier values, unlike one built by the linked signal, so the next outlet
   * starts empty. Resetting the non-nullable acceptTerms brings it back to false, and each outlet
   * needs a consent of its own.
   */
  private complete(email = ''): void {
    this.confirmedEmail.set(email);
    this.isCompleted.set(true);
    this.form.set(outletForm(this.fields(), this.rules()));
    this.acceptTerms.reset();
  }
}

/** What browsers may fill in for an owner. */
const autocomplete: Partial<Record<string, string>> = {
  OutletName: 'organization',
  OutletEmail: 'email',
  AddressLine1: 'street-address',
};
