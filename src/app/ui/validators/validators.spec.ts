/*
 * Checks the credential and form validators on single controls and on groups of two fields. Rules
 * for one value run through `errorsOf` in tables. Rules that compare fields need a live group,
 * because they write errors onto its controls, after each control has run its own validators. Some
 * rules also wait for an edit, so their tests mark the fields as dirty.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CredentialValidators, passwordMatchValidator } from './credential-validators';
import { FormValidationService, PasswordRules } from './form-validation-service';

/**
 * The control is new, so it is pristine and has no group around it.
 */
const errorsOf = (validator: (control: FormControl) => unknown, value: unknown) =>
  validator(new FormControl(value));

/**
 * The group runs its validator as it is made, so a mismatch can show before any edit. `required`
 * gives the fields an error that the match rules must leave alone.
 */
const groupOf = (
  validator: (names: [string, string]) => FormGroup['validator'],
  ...values: [string, string]
) =>
  new FormGroup(
    {
      first: new FormControl(values[0], Validators.required),
      second: new FormControl(values[1], Validators.required),
    },
    validator(['first', 'second']),
  );

describe('CredentialValidators', () => {
  const { uniqueCharsValidator, nonAlphanumericValidator, usernameLengthValidator } = CredentialValidators;
  const { lowerCaseValidator, digitValidator, trimmedRequiredValidator, noSpacingValidator } =
    CredentialValidators;

  // "aab" has two different characters, fewer than three. The "ö" lies outside A-Z, a-z and 0-9
  // and so counts as a symbol.
  it.each([
    ['too few different characters', uniqueCharsValidator(3, true), 'aab', { noUniqueChars: true }],
    ['enough different characters', uniqueCharsValidator(3, true), 'abc', null],
    ['nothing yet', uniqueCharsValidator(3, true), '', null],
    ['a minimum of one', uniqueCharsValidator(1), '', null],
    ['no symbol', nonAlphanumericValidator(true), 'Passw0rd', { noNonAlphanumeric: true }],
    ['a letter beyond A to Z', nonAlphanumericValidator(true), 'Passwörd1', null],
    ['no small letter', lowerCaseValidator(true), 'ABC1', { noLowerCase: true }],
    ['a rule that is off', lowerCaseValidator(false), 'ABC1', null],
    ['an empty text where that counts', digitValidator(true), '', { noDigit: true }],
    ['blanks only', trimmedRequiredValidator(true), '   ', { required: true }],
    ['a blank inside', noSpacingValidator(true), 'a b', { 'no-spacing': true }],
    ['a short user name', usernameLengthValidator(true, 'min', 3), 'ab', { 'minlength-username': true }],
    ['no user name yet', usernameLengthValidator(true, 'min', 3), '', null],
    ['a long user name', usernameLengthValidator(true, 'max', 3), 'abcd', { 'maxlength-username': true }],
    ['a pattern in other letter case', CredentialValidators.validEmailValidator(true, '^a@b$'), 'A@B', null],
    ['no value at all', trimmedRequiredValidator(true), null, null],
  ])('judges %s', (_, validator, value, errors) => {
    expect(errorsOf(validator, value)).toEqual(errors);
  });
});

describe('validators of two fields', () => {
  it('clears a mismatch when either field is mended, and keeps other errors', () => {
    const group = groupOf(
      ([first, second]) => passwordMatchValidator(first, second, true),
      'secret',
      'other',
    );
    const { first, second } = group.controls;
    expect(second?.errors).toEqual({ confirmPasswordMatch: true });
    // The second field is not set here; the group's validator takes the mark off it.
    first?.setValue('other');
    expect(second?.errors).toBeNull();
    // The field's own rules run first and leave only `required`. The match rule then finds an
    // error that is not its own and adds nothing, although the fields differ again.
    second?.setValue('');
    expect(second?.errors).toEqual({ required: true });
  });

  it('never lets two emptied passwords pass as equal', () => {
    const group = groupOf((names) => FormValidationService.matchingValidator(...names), 'secret', 'other');
    const { first, second } = group.controls;
    expect(group.valid).toBe(true);
    first?.markAsDirty();
    second?.markAsDirty();
    // Marking as dirty runs no validator, so the group has to be judged anew.
    group.updateValueAndValidity();
    expect([first?.errors, second?.errors]).toEqual([{ notMatch: true }, { notMatch: true }]);
    first?.setValue('');
    // Until this line the fields still differ and the first holds both `required` and `notMatch`.
    // Now they are equal, `notMatch` goes, and `required` keeps the group invalid.
    second?.setValue('');
    expect([first?.errors, second?.errors]).toEqual([{ required: true }, { required: true }]);
    expect(group.valid).toBe(false);
  });
});

describe('FormValidationService', () => {
  it('blocks a form through untouched and through emptied fields', () => {
    const name = new FormControl('', FormValidationService.fieldIsEmpty);
    const group = new FormGroup({ name }, FormValidationService.simpleFormValidation);
    expect(group.errors).toEqual({ emptyFields: true });
    name.markAsDirty();
    // Setting the value runs the validators again. The field now reports its emptiness itself, and
    // the group, which looks for pristine empty fields, stops doing so.
    name.setValue('');
    expect([group.errors, name.errors]).toEqual([null, { isEmpty: true }]);
  });

  // Eleven digits are neither ten nor twelve. "12a" breaks the anchored pattern but holds a digit,
  // which is enough for the other.
  it.each([
    ['a tax number of a wrong length', FormValidationService.tin([10, 12], ''), '12345678901', { tin: true }],
    ['one of an allowed length', FormValidationService.tin([10, 12], ''), '1234567890', null],
    [
      'a value that breaks its pattern',
      FormValidationService.customRegExpPattern(/^\d+$/, 'some.key'),
      '12a',
      { customRegExpPatternMessageKey: 'some.key' },
    ],
    ['a pattern without anchors', FormValidationService.customRegExpPattern(/\d/, 'some.key'), '12a', null],
  ])('judges %s', (_, validator, value, errors) => {
    expect(errorsOf(validator, value)).toEqual(errors);
  });

  it('names the rules that a password breaks', () => {
    const rule = <Value>(value: Value) => ({ value, hasError: false });
    const rules: PasswordRules = {
      requiredLength: rule(8),
      requireUppercase: rule(true),
      requireLowercase: rule(true),
      requireDigit: rule(false),
      requireNonAlphanumeric: rule(true),
    };
    const broken = (password: string) =>
      Object.entries(FormValidationService.passwordValidationByRegexps(rules, password))
        .filter(([, { hasError }]) => hasError)
        .map(([name]) => name);
    // The underscore belongs to `\w` and is no symbol here; the missing digit is not named because
    // that rule is off. "Pass!" has five characters, fewer than eight.
    expect(broken('pass_word')).toEqual(['requireUppercase', 'requireNonAlphanumeric']);
    expect(broken('Pass!')).toEqual(['requiredLength']);
  });
});
