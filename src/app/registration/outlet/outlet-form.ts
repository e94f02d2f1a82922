import { FormControl, FormRecord, ValidatorFn, Validators } from '@angular/forms';
import { StorageKey } from '#app/core/config/storage-key';
import { cleanCode, cleanIdentifier } from '#app/core/text/string-helpers';
import { CredentialValidators, passwordMatchValidator } from '#app/ui/validators/credential-validators';
import { FormValidationService } from '#app/ui/validators/form-validation-service';
import { judgeIdentifier } from '#app/ui/validators/judge-as';
import { FormRules, passwordRules, userNameRule } from '../customer/customer-fields';
import { compactTaxNumber, FieldType, OutletField } from '../outlet-fields';

export type OutletForm = FormRecord<FormControl<string | null>>;

/** Types of customers as the server knows them, with the ends of their translation keys. */
export const customerTypes = { B2B: 'b2b', 'Pre Sales': 'pre-sales' } as const;

const email = /^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$/;

/** Fields that were there before keep what was typed into them. */
export function outletForm(
  fields: readonly OutletField[],
  rules: FormRules,
  before?: OutletForm,
): OutletForm {
  const controls = fields.map((field) => {
    const control = before?.controls[field.name] ?? new FormControl(startingValue(field));
    control.setValidators(rulesOf(field, rules));
    control.updateValueAndValidity();
    return [field.name, control] as const;
  });
  return new FormRecord(Object.fromEntries(controls), {
    validators: passwordMatchValidator('Password', 'ConfirmPassword', true),
  });
}

/** By these the server knows an outlet or whoever looks after it. */
const codes = ['ExternalOutletId', 'OutletExternalId', 'SemId'];

/** What is sent: without the blanks that keyboards add, and numbers as the server writes them. */
export const filledIn = (
  fields: readonly OutletField[],
  form: OutletForm,
  phoneNumberIn: (typed: string) => string,
): Record<string, string> =>
  Object.fromEntries(
    fields.map(({ name, type }) => {
      const typed = form.controls[name]?.value ?? '';
      if (type === FieldType.Password) return [name, typed];
      if (name === 'Tin') return [name, compactTaxNumber(typed)];
      if (type === FieldType.Phone) return [name, phoneNumberIn(typed)];
      if (codes.includes(name)) return [name, cleanCode(typed)];
      // Other names and addresses keep the digits of their language.
      const isIdentifier = type === FieldType.Email || name === 'Email' || name === 'Username';
      return [name, isIdentifier ? cleanIdentifier(typed) : typed.trim()];
    }),
  );

function startingValue({ type }: OutletField): string {
  if (type === FieldType.Choice) return Object.keys(customerTypes)[0] ?? '';
  return type === FieldType.Language ? (localStorage.getItem(StorageKey.currentLanguage) ?? '') : '';
}

function rulesOf({ name, isRequired, type }: OutletField, rules: FormRules): ValidatorFn[] {
  const key = `account.self-registration.patternErrors.${name}`;
  const required = isRequired
    ? [Validators.required, CredentialValidators.trimmedRequiredValidator(true)]
    : [];
  // Where customers register by themselves, they choose their sign-in here too.
  if (name === 'Username') return [...required, userNameRule(isRequired, rules.isEmailUsername)];
  if (name === 'Password') return [...required, ...passwordRules(rules.passwordOptions)];
  if (type === FieldType.Email || name === 'Email') {
    return [...required, judgeIdentifier([FormValidationService.customRegExpPattern(email, key)])];
  }
  if (type !== FieldType.Phone) return required;
  return [
    ...required,
    (control) => {
      const error = rules.phone(control);
      return error && { ...error, customRegExpPatternMessageKey: key };
    },
  ];
}
