/*
 * Runs a reactive form from the typed values to the server's answer. The settings decide once, at
 * construction, whether the phone, the e-mail address or both are required, and their phone
 * formats give the prefixes, of which the chosen one decides how a typed number is read. On
 * success create() emits the holder's name; when a phone or an e-mail address is taken, it puts
 * the objection on that control. The objection stays until one of the two values changes or
 * another prefix is chosen.
 */
import { Component, computed, inject, linkedSignal, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { merge } from 'rxjs';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { fullName, inNameOrder } from '#app/core/language/names-and-places';
import { injectTexts } from '#app/core/language/texts';
import { selectSettingsData } from '#app/core/settings/selectors';
import { cleanIdentifier } from '#app/core/text/string-helpers';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { readBehindPrefix, readPhoneFormats } from '#app/ui/phone-number/phone-number';
import { phoneNumberHints } from '#app/ui/phone-number/phone-number-hints';
import { SelectComponent } from '#app/ui/select/select';
import { FormValidationService } from '#app/ui/validators/form-validation-service';
import { CredentialValidators } from '#app/ui/validators/credential-validators';
import { judgeIdentifier } from '#app/ui/validators/judge-as';
import { ChildAccounts } from './child-accounts';

const text = 'shared.modals.manage-child-account.create.';
/**
 * Asks for a letter or digit at the start, exactly one @, and a dot followed by nothing but
 * letters at the end. A last part with a digit in it fails, and capitals pass because of the i
 * flag.
 */
const emailPattern = /^[a-z\d][^@]*@[^@]+\.[a-z]+$/i;
/**
 * The keys are both the answers of ChildAccounts.create() and the names of form controls, so
 * create() can use one answer to find the text and the control.
 */
const takenTexts = { phone: `${text}phone-number-already-used`, email: `${text}email-address-already-used` };

/** Asks for whom the account is, and creates it. */
@Component({
  selector: 'kav-new-child-account',
  imports: [
    ButtonComponent,
    InputComponent,
    Mark,
    MarkedText,
    ReactiveFormsModule,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './new-child-account.html',
  styles: `
    .phone {
      display: flex;
      gap: var(--space-2);
    }
    .phone kav-input {
      flex: 1;
    }
    .phone__prefix {
      order: -1;
      margin-inline-start: var(--space-3);
      font-weight: var(--weight-strong);
    }
  `,
})
export class NewChildAccount {
  private readonly childAccounts = inject(ChildAccounts);
  private readonly modalService = inject(ModalService);
  private readonly textOf = injectTexts();
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  /** The name of the new account's holder. */
  readonly created = output<string>();

  /** The invitation goes to the phone; otherwise it goes to the e-mail address. */
  protected readonly isBySms = this.settings().enableChildViaSms;
  /**
   * True whenever the invitation goes by SMS, even in a country that asks no phone of colleagues.
   * The country's rule counts only for invitations by e-mail.
   */
  protected readonly hasPhone = this.isBySms || !injectCountryRules().asksNoPhoneOfColleagues;

  private readonly formats = computed(() => readPhoneFormats(this.settings().phoneNumberFormats));
  /**
   * Several formats may share a prefix, and the Set keeps the first of each in order: formats with
   * the prefixes A, A, B give [A, B], and A is preselected.
   */
  protected readonly prefixes = computed(() => [...new Set(this.formats().map(({ prefix }) => prefix))]);
  /**
   * Can be set by hand, but falls back to the first prefix when the list is computed anew, so that
   * no prefix stays chosen that the settings no longer have.
   */
  protected readonly prefix = linkedSignal(() => this.prefixes()[0] ?? '');
  private readonly chosenFormats = computed(() =>
    this.formats().filter(({ prefix }) => prefix === this.prefix()),
  );
  protected readonly phoneHints = phoneNumberHints(this.chosenFormats);

  /**
   * Must stay below isBySms and hasPhone, which pick the validators while the group is being
   * built. The comparison of the two e-mail fields sits on the group because it needs both
   * controls.
   */
  protected readonly form = new FormGroup(
    {
      firstName: new FormControl('', {
        nonNullable: true,
        validators: CredentialValidators.trimmedRequiredValidator(true),
      }),
      lastName: new FormControl('', { nonNullable: true }),
      phone: new FormControl('', {
        nonNullable: true,
        validators: this.hasPhone ? [Validators.required, (control) => this.judgePhone(control)] : [],
      }),
      email: new FormControl('', {
        nonNullable: true,
        validators: this.isBySms
          ? []
          : [Validators.required, judgeIdentifier([Validators.pattern(emailPattern)])],
      }),
      confirmEmail: new FormControl('', {
        nonNullable: true,
        validators: this.isBySms ? [] : Validators.required,
      }),
    },
    { validators: FormValidationService.matchingEmailValidator('email', 'confirmEmail') },
  );
  protected readonly names = inNameOrder('firstName', 'lastName');
  protected readonly isBusy = signal(false);

  constructor() {
    const { email, phone } = this.form.controls;
    // What the server has objected to may be right now.
    merge(email.valueChanges, phone.valueChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        // Editing one control reruns its own validators, which already drops its objection; the
        // loop is there for the other one. updateValueAndValidity() emits valueChanges again and
        // so comes back here, but by then the error is gone and the round ends. A validator that
        // itself reported 'custom' would keep it going.
        for (const control of [email, phone]) {
          if (control.hasError('custom')) control.updateValueAndValidity();
        }
      });
  }

  protected choosePrefix(prefix: string): void {
    this.prefix.set(prefix);
    // Validators do not follow signals, so the digits already typed have to be judged again by
    // hand, after the new prefix is set.
    this.form.controls.phone.updateValueAndValidity();
  }

  protected readTerms(): void {
    this.modalService.toggleModal(ModalId.termsAndConditions, true);
  }

  protected async create(): Promise<void> {
    if (this.form.invalid || this.isBusy()) return;
    // confirmEmail ends up in typed and goes no further, as holder takes just the two names from
    // it.
    const { email, phone, ...typed } = this.form.getRawValue();
    const holder = { firstName: typed.firstName.trim(), lastName: typed.lastName.trim() };
    this.isBusy.set(true);
    const answer = await this.childAccounts.create({
      ...holder,
      phone: this.numberIn(phone) ?? '',
      email: cleanIdentifier(email),
    });
    this.isBusy.set(false);
    if (answer === 'created') this.created.emit(fullName(holder));
    else if (answer !== 'failed') {
      this.form.controls[answer].setErrors({ custom: this.textOf(takenTexts[answer]) });
    }
  }

  private judgePhone({ value }: AbstractControl<string>) {
    // An empty value passes here, since Validators.required already reports it where a phone is
    // asked for. The key is the one that Validators.pattern uses.
    return !value || this.numberIn(value) ? null : { pattern: true };
  }

  /**
   * Serves both the validator and create(), so the number that is sent is read in the same way as
   * the one that was judged. Null means that it could not be read; create() then sends an empty
   * string, as it does for a phone that was not asked for.
   */
  private numberIn(typed: string): string | null {
    return readBehindPrefix(this.prefix(), typed, this.chosenFormats());
  }
}
