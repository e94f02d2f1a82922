/*
 * Turns the country's settings into a list of fields, and that list into an Angular form.
 * customerFields picks the fields and decides which are required; customerForm makes or reuses a
 * control for each and gives it the rules from validatorsOf. Checks on a single value sit on the
 * controls, while the comparison of the two passwords sits on the group.
 */
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import type { NewCustomer, NewCustomerField } from '#app/api/registration/types';
import type { AppSettings, PasswordOptions } from '#app/api/settings/types';
import { CredentialValidators, passwordMatchValidator } from '#app/ui/validators/credential-validators';
import { judgeIdentifier } from '#app/ui/validators/judge-as';
import { chosenFields } from '../chosen-fields';
import { FieldType, OutletField, outletFields } from '../outlet-fields';

export interface CustomerField extends OutletField {
  name: NewCustomerField;
}
export type CustomerForm = FormGroup<Partial<Record<NewCustomerField, FormControl<string | null>>>>;

/** What decides about the rules of the form. */
export interface FormRules {
  passwordOptions: PasswordOptions;
  /** The user name is an address. */
  isEmailUsername: boolean;
  phone: ValidatorFn;
  outletId?: ValidatorFn;
}

/** Nobody can type the name of an outlet, which comes with its number. It is empty where the server knows none. */
const named: ValidatorFn = ({ value }) => (value === null ? { required: true } : null);

/** The fields that the country asks for. A code by e-mail needs an address in place of a phone number. */
export function customerFields(settings: AppSettings): CustomerField[] {
  const isByEmail = Boolean(settings.enableSelfRegistrationAccountActivationByEmail);
  // With codes by e-mail, Email becomes required and PhoneNumber optional, whatever the table
  // says. Otherwise the object is empty and `??` falls back to the field's own isRequired. A false
  // in it counts as a decision and does not fall through.
  const byChannel: Partial<Record<string, boolean>> = isByEmail ? { Email: true, PhoneNumber: false } : {};
  const names = settings.outletRegistrationFields.customerSelfRegistration ?? [];
  return chosenFields(outletFields.customerSelfRegistration, names).map(
    (field) => ({ ...field, isRequired: byChannel[field.name] ?? field.isRequired }) as CustomerField,
  );
}

/**
 * Fields that were there before keep what was typed into them; `typed` fills in others. The page itself fills in the
 * language, and the address where it is the user name.
 */
export function customerForm(
  fields: readonly CustomerField[],
  rules: FormRules,
  before?: CustomerForm,
  typed: NewCustomer = {},
): CustomerForm {
  const controls = fields.map((field) => {
    const control = before?.controls[field.name] ?? new FormControl<string | null>(typed[field.name] ?? null);
    // setValidators does not judge the current value, so without the next call a reused control
    // would keep its old errors.
    control.setValidators(validatorsOf(field, rules));
    control.updateValueAndValidity();
    return [field.name, control] as const;
  });
  return new FormGroup(Object.fromEntries(controls), {
    validators: passwordMatchValidator('Password', 'ConfirmPassword', true),
  });
}

function validatorsOf({ name, isRequired, type }: CustomerField, rules: FormRules): ValidatorFn[] {
  const required = isRequired ? [Validators.required] : [];
  // Null means that no answer for the outlet number has come yet, and it blocks the form. An empty
  // string passes, which Validators.required would refuse.
  if (name === 'OutletName') return isRequired ? [named] : [];
  // RegistrationForm does not show these fields, so an error here would block the form with
  // nothing to correct.
  if (type === FieldType.Language || (name === 'Email' && rules.isEmailUsername)) return [];
  if (type === FieldType.Phone) return [...required, rules.phone];
  if (name === 'Email') {
    return [...required, judgeIdentifier([Validators.pattern('^[^@]+@[^@]+[.]{1}[a-zA-Z]+$')])];
  }
  if (name === 'Username') return [...required, userNameRule(isRequired, rules.isEmailUsername)];
  if (name === 'Password') return [...required, ...passwordRules(rules.passwordOptions)];
  if (name === 'ConfirmPassword') return required;
  const own = name === 'ExternalOutletId' && rules.outletId ? [rules.outletId] : [];
  return [...required, CredentialValidators.trimmedRequiredValidator(isRequired), ...own];
}

export function userNameRule(isRequired: boolean, isEmail: boolean): ValidatorFn {
  const rules = CredentialValidators;
  if (isEmail) {
    return judgeIdentifier([
      rules.validEmailValidator(isRequired, '^$|^[a-zA-Z0-9][^@]*@[^@]+[.]{1}[a-zA-Z]+$'),
      rules.requireCharacterValidator(isRequired, '^$|^[a-zA-Z0-9.\\-_@]+$'),
    ]);
  }
  // Each rule reports under its own key, so one name can break several: `anna bar` fails for the
  // space and for the character set. `_anna` has permitted characters but a wrong start, and
  // `a..b` fails just on the doubled dot.
  return judgeIdentifier([
    rules.usernameLengthValidator(isRequired, 'min', 3),
    rules.usernameLengthValidator(isRequired, 'max', 128),
    rules.noSpacingValidator(isRequired),
    rules.usernameCharacterValidator(isRequired, '^[a-zA-Z0-9._@]*$'),
    rules.startEndSpecialCharacterValidator(isRequired, '^$|^[a-zA-Z0-9](.*[a-zA-Z0-9])?$'),
    rules.symbolErrorValidator(isRequired, '^(?!.*(@@|__|\\.\\.))'),
  ]);
}

export const passwordRules = (options: PasswordOptions): ValidatorFn[] => [
  Validators.minLength(options.requiredLength),
  CredentialValidators.uniqueCharsValidator(options.requiredUniqueChars, true),
  CredentialValidators.nonAlphanumericValidator(options.requireNonAlphanumeric, true),
  CredentialValidators.lowerCaseValidator(options.requireLowercase, true),
  CredentialValidators.upperCaseValidator(options.requireUppercase, true),
  CredentialValidators.digitValidator(options.requireDigit, true),
];
