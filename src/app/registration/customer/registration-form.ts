/*
 * Shows the registration form, looks up the outlet when its number changes and hands the cleaned
 * values to CustomerFlow. The settings decide the fields, and the form is derived from them,
 * taking over the controls of the form before. changeOutlet feeds numbers into a stream whose
 * answers fill in the outlet's name or mark the number as refused. submit passes on a valid form
 * and leaves the request to the flow.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import { ChangeDetectorRef, Component, computed, inject, linkedSignal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ValidatorFn } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, Observable, of, Subject, switchMap } from 'rxjs';
import type { NewCustomerField } from '#app/api/registration/types';
import { GenerationBlocked } from '#app/auth/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { explainFailure } from '#app/core/messages/explain-failure';
import { selectSettingsData } from '#app/core/settings/selectors';
import { cleanCode, cleanIdentifier } from '#app/core/text/string-helpers';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { MissingFields } from '../fields/missing-fields';
import { phoneRule } from '../fields/phone-rule';
import { RegistrationField } from '../fields/registration-field';
import { HaveAccount } from '../have-account';
import { captionsOf, FieldType } from '../outlet-fields';
import { CustomerField, customerFields, CustomerForm, customerForm } from './customer-fields';
import { CustomerFlow, FoundOutlet } from './customer-flow';

/** Asks for the outlet, the person and the sign-in of a new customer. */
@Component({
  selector: 'kav-customer-registration-form',
  imports: [
    AlertComponent,
    BackButton,
    ButtonComponent,
    GenerationBlocked,
    HaveAccount,
    MissingFields,
    RegistrationField,
    TranslatePipe,
  ],
  templateUrl: './registration-form.html',
})
export class RegistrationForm {
  private readonly alertService = inject(AlertService);
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly features = inject(FeaturesService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly textOf = injectTexts();
  protected readonly flow = inject(CustomerFlow);
  /**
   * Taken once when the form is created; it does not follow the flow later.
   */
  protected readonly isCodeAwaited = this.flow.isCodeAwaited();
  protected readonly passwordType = FieldType.Password;
  protected readonly phone = phoneRule();

  private readonly fields = computed(() => customerFields(this.settings()));
  /**
   * The hidden fields remain in the form, because submit fills in their values.
   */
  protected readonly shownFields = computed(() =>
    this.fields().filter(
      ({ name, type }) => type !== FieldType.Language && !(name === 'Email' && this.isEmailUsername()),
    ),
  );
  protected readonly captions = computed(() =>
    captionsOf(this.shownFields().filter(({ readonly }) => !readonly)),
  );
  protected readonly form = linkedSignal<CustomerField[], CustomerForm>({
    source: this.fields,
    // Building the form runs the validators, and the phone rule reads a signal of its own;
    // untracked keeps that from becoming a dependency. outletIdRule is assigned further down in
    // the class, which works because the computation waits for the first read.
    computation: (fields, before) => {
      const { passwordOptions } = this.settings();
      const rules = {
        passwordOptions,
        isEmailUsername: this.isEmailUsername(),
        phone: this.phone.validator,
        outletId: this.outletIdRule,
      };
      // The fields hear of their new rules at once.
      return untracked(() => customerForm(fields, rules, before?.value, this.flow.customer));
    },
  });
  private readonly outletIds = new Subject<string>();
  private unknownOutletId: string | null = null;

  constructor() {
    // switchMap drops a lookup that is still running when the next number comes, so a late answer
    // cannot name the wrong outlet. Failures are caught inside findOutlet; one that got through
    // would end the stream for good.
    this.outletIds
      .pipe(
        switchMap((id) => this.findOutlet(id)),
        takeUntilDestroyed(),
      )
      .subscribe((outlet) => this.showOutlet(outlet));
  }

  /** The name of the last outlet must not go out with the number of another one. */
  protected changeOutlet(): void {
    const { ExternalOutletId, OutletName } = this.form().controls;
    const outerId = cleanCode(ExternalOutletId?.value ?? '');
    // Null makes a required name invalid, so the form cannot be sent until an answer sets it.
    OutletName?.setValue(null);
    this.flow.outlet.set({ outerId });
    // An empty number is sent on too: findOutlet answers it with EMPTY, and the lookup still
    // running is dropped.
    this.outletIds.next(outerId);
  }

  protected submit(): void {
    const form = this.form();
    if (form.invalid) return;
    const typed = form.getRawValue();
    const identifier = (name: NewCustomerField) => typed[name] && cleanIdentifier(typed[name]);
    const filledIn = {
      ExternalOutletId: typed.ExternalOutletId && cleanCode(typed.ExternalOutletId),
      Username: identifier('Username'),
      OutletName: typed.OutletName || null,
      PhoneNumber: typed.PhoneNumber && this.phone.numberIn(typed.PhoneNumber),
      Email: identifier(this.isEmailUsername() ? 'Username' : 'Email'),
      UserLanguage: localStorage.getItem(StorageKey.currentLanguage),
    };
    // Values go out only for names that the form has a control for. Without an Email field, for
    // example, the Email worked out above is dropped.
    const isAskedFor = ([name]: [string, unknown]) => name in typed;
    void this.flow.register({ ...typed, ...Object.fromEntries(Object.entries(filledIn).filter(isAskedFor)) });
  }

  protected autocompleteOf(name: NewCustomerField): string {
    return autocomplete[name] ?? 'off';
  }

  private isEmailUsername(): boolean {
    return this.features.EmailAndUsernameToBeTheSameInCustomerSelfRegistration;
  }

  private findOutlet(id: string): Observable<FoundOutlet> {
    if (!id) return EMPTY;
    return this.flow.findOutlet(id).pipe(
      catchError((failure: HttpErrorResponse) => {
        // A 404 marks the number itself as wrong. After another failure the empty outlet makes
        // showOutlet set an empty name, which passes the rule for it, so the form can still be
        // sent.
        if (failure.status === 404) {
          this.refuseOutlet(id);
          return EMPTY;
        }
        explainFailure(this.alertService, failure);
        // The number is enough for the server.
        return of({});
      }),
    );
  }

  private showOutlet({ name }: FoundOutlet): void {
    this.form().controls.OutletName?.setValue(name ?? '');
    this.changeDetector.markForCheck();
  }

  private refuseOutlet(id: string): void {
    // Stored before the validation below, which compares with it. The control is marked as touched
    // because RegistrationField holds back its objection until then.
    this.unknownOutletId = id;
    const { ExternalOutletId } = this.form().controls;
    ExternalOutletId?.markAsTouched();
    ExternalOutletId?.updateValueAndValidity();
    this.changeDetector.markForCheck();
  }

  /**
   * Both sides are cleaned before they are compared. After a refusal of `123` that number stays
   * wrong, while `124` passes; before any refusal the stored value is null, which no text equals.
   */
  private readonly outletIdRule: ValidatorFn = ({ value }) =>
    cleanCode((value as string | null) ?? '') === this.unknownOutletId
      ? { custom: this.textOf('account.self-registration.errors.invalid_external_id') }
      : null;
}

/** What browsers and password managers may fill in. */
const autocomplete: Partial<Record<NewCustomerField, string>> = {
  ContactFirstName: 'given-name',
  ContactLastName: 'family-name',
  Email: 'email',
  Username: 'username',
  Password: 'new-password',
  ConfirmPassword: 'new-password',
};
