/*
 * Builds validators out of a switch, an error name and a test on the text. `check` is the frame
 * that the rules for one value share; `lacks` and `misses` fix the error name and leave the switch
 * to the caller. The rule for two fields works otherwise: it writes its error onto the
 * confirmation through `setMismatch`.
 */
import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { setMismatch } from './set-error';

/** A validator that is off without its switch, and lets a control without a value pass. */
const check =
  (isOn: unknown, error: string, fails: (text: string) => boolean): ValidatorFn =>
  ({ value }: AbstractControl): ValidationErrors | null =>
    isOn && value !== null && value !== undefined && fails(String(value)) ? { [error]: true } : null;

/**
 * An empty text fails unless `allowEmpty` is set or the pattern itself accepts it, as the one for
 * symbols does with `^$`.
 */
const lacks =
  (error: string, pattern: RegExp) =>
  (required: boolean | undefined, allowEmpty = false) =>
    check(required, error, (text) => !pattern.test(text) && !(allowEmpty && !text));

const misses = (error: string) => (required: boolean | undefined, pattern: string) => {
  // Compiled once, when the validator is made, even if the switch is off. A pattern without
  // anchors is met by a match anywhere in the text.
  const expression = new RegExp(pattern, 'i');
  return check(required, error, (text) => !expression.test(text));
};

/** The rules for passwords and user names. Each takes its switch first, as the server's settings name it. */
export const CredentialValidators = {
  // The minimum is also the switch: undefined, 0 and 1 turn the rule off. "aab" has two different
  // characters and fails a minimum of 3.
  uniqueCharsValidator: (minimum: number | undefined, allowEmpty = false) =>
    check(
      minimum && minimum > 1,
      'noUniqueChars',
      (text) => new Set(text.split('')).size < Number(minimum) && !(allowEmpty && !text),
    ),
  nonAlphanumericValidator: lacks('noNonAlphanumeric', /^$|[^A-Za-z0-9]/),
  lowerCaseValidator: lacks('noLowerCase', /[a-z]/),
  upperCaseValidator: lacks('noUpperCase', /[A-Z]/),
  digitValidator: lacks('noDigit', /[0-9]/),
  trimmedRequiredValidator: (required?: boolean) => check(required, 'required', (text) => !text.trim()),
  noSpacingValidator: (required?: boolean) => check(required, 'no-spacing', (text) => text.includes(' ')),
  // A minimum leaves the empty text to a rule that requires a value.
  usernameLengthValidator: (required: boolean | undefined, mode: 'min' | 'max', limit: number) =>
    check(required, `${mode}length-username`, (text) =>
      mode === 'min' ? text !== '' && text.length < limit : text.length > limit,
    ),
  requireCharacterValidator: misses('require-character'),
  usernameCharacterValidator: misses('username-character'),
  validEmailValidator: misses('valid-email'),
  startEndSpecialCharacterValidator: misses('start-end-special-character'),
  symbolErrorValidator: misses('symbol-error'),
};

/** For a form group: marks the confirmation while it differs from the field. */
export const passwordMatchValidator =
  (fieldName: string, confirmationName: string, confirmVariant = false): ValidatorFn =>
  (group) => {
    const error = confirmVariant ? 'confirmPasswordMatch' : 'passwordMatch';
    setMismatch(group.get(fieldName), group.get(confirmationName), error);
    // The group gets no error of its own; it is invalid through the marked confirmation.
    return null;
  };
