import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import type { PasswordOptions } from '#app/api/settings/types';
import { setError, setMismatch } from './set-error';

type RuleName = Exclude<keyof PasswordOptions, 'requiredUniqueChars'>;

/** The server's password settings, each with whether the password breaks it. */
export type PasswordRules = { [Name in RuleName]: { value: PasswordOptions[Name]; hasError: boolean } };

const breaksRule: Record<RuleName, (password: string, value: number | boolean) => boolean> = {
  requiredLength: (password, length) => password.length < Number(length),
  requireUppercase: (password) => !/[A-Z]/.test(password),
  requireLowercase: (password) => !/[a-z]/.test(password),
  requireDigit: (password) => !/[0-9]/.test(password),
  requireNonAlphanumeric: (password) => !/[^\w\s]/.test(password),
};

/** The validators of the password, registration and profile forms. `kav-input-errors` has words for their errors. */
export const FormValidationService = {
  /** Only a field that was edited and emptied fails; `simpleFormValidation` looks after the untouched ones. */
  fieldIsEmpty: ({ value, dirty }: AbstractControl): ValidationErrors | null =>
    !value && dirty ? { isEmpty: true } : null,

  simpleFormValidation(group: AbstractControl): ValidationErrors | null {
    const { controls = {} } = group as { controls?: Record<string, AbstractControl> };
    const isUntouched = ({ value, pristine }: AbstractControl) => !value && pristine;
    return Object.values(controls).some(isUntouched) ? { emptyFields: true } : null;
  },

  tin:
    (allowedLengths: readonly number[] | undefined, messageKey: string): ValidatorFn =>
    ({ value }) => {
      if (!value || !allowedLengths?.length || allowedLengths.includes(String(value).length)) return null;
      return messageKey ? { tinMessageKey: messageKey } : { tin: true };
    },

  customRegExpPattern:
    (pattern: RegExp, messageKey: string): ValidatorFn =>
    ({ value }) => {
      if (!value || String(value).search(pattern) >= 0) return null;
      return messageKey ? { customRegExpPatternMessageKey: messageKey } : { customRegExpPattern: true };
    },

  /** Rules that are switched off stay as they are. */
  passwordValidationByRegexps(rules: PasswordRules, password: string): PasswordRules {
    const checked = Object.entries(rules).map(([name, rule]) => {
      const hasError = rule.value ? breaksRule[name as RuleName](password, rule.value) : rule.hasError;
      return [name, { ...rule, hasError }];
    });
    return Object.fromEntries(checked) as PasswordRules;
  },

  /** For a form group: marks both fields while they differ, once both were edited. */
  matchingValidator:
    (firstName: string, secondName: string): ValidatorFn =>
    (group) => {
      const first = group.get(firstName);
      const second = group.get(secondName);
      if (!first?.dirty || !second?.dirty) return null;
      for (const control of [second, first]) setError(control, 'notMatch', first.value !== second.value);
      return null;
    },

  /** For a form group: marks the second field while it differs from the first by more than the blanks around it. */
  matchingEmailValidator:
    (firstName: string, secondName: string): ValidatorFn =>
    (group) => {
      const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : value);
      setMismatch(group.get(firstName), group.get(secondName), 'notMatch', trimmed);
      return null;
    },
};
