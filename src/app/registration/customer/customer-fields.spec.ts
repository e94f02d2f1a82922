/*
 * Checks which fields a new customer is asked for and what their validators report, without a page
 * or a server. The cases feed settings through customerFields and customerForm, set a value and
 * compare the keys of the errors. The last case hands a form on to a second one that is built from
 * other rules.
 */
import { initialSettingsState } from '#app/core/settings/state';
import { outletFields } from '../outlet-fields';
import { customerFields, customerForm } from './customer-fields';

/**
 * `Unheard` matches no known field, so the expected lists below leave it out. The names also stand
 * in another order than in those lists: the settings choose the fields but do not arrange them.
 */
const settings = {
  ...initialSettingsState.data,
  outletRegistrationFields: {
    ...initialSettingsState.data.outletRegistrationFields,
    customerSelfRegistration: ['Unheard', 'Username', 'Email', 'PhoneNumber', 'ContactFirstName'],
  },
};
const rules = { passwordOptions: settings.passwordOptions, isEmailUsername: false, phone: () => null };

describe('the form of a new customer', () => {
  it('asks for what the settings name, in its own order, and for the contact that gets the code', () => {
    const requiredOf = (isByEmail: boolean) =>
      customerFields({ ...settings, enableSelfRegistrationAccountActivationByEmail: isByEmail }).map(
        ({ name, isRequired }) => `${name} ${isRequired}`,
      );
    const { customerSelfRegistration: known } = outletFields;
    expect(requiredOf(false)).toEqual([
      'ContactFirstName true',
      'PhoneNumber true',
      'Email false',
      'Username true',
    ]);
    expect(requiredOf(true)).toEqual([
      'ContactFirstName true',
      'PhoneNumber false',
      'Email true',
      'Username true',
    ]);
    // Read after both calls: customerFields must copy a field before it changes isRequired, or the
    // shared table would now say true.
    expect(known.find(({ name }) => name === 'Email')?.isRequired).toBe(false);
  });

  it.each([
    [false, 'ab', ['minlength-username']],
    [false, 'a..b', ['symbol-error']],
    [false, 'anna.', ['start-end-special-character']],
    [false, 'an-na', ['username-character']],
    [false, '_anna', ['start-end-special-character']],
    [false, 'anna bar', ['no-spacing', 'username-character']],
    [false, `${'a'.repeat(120)}.`, ['start-end-special-character']],
    [false, 'anna.bar@x_1', []],
    [false, ' anna ', []],
    [false, 'anna٧', []],
    [true, 'anna', ['valid-email']],
    [true, 'an na@example.test', ['require-character']],
    [true, 'anna-bar@example.test', []],
    [true, 'anna-bar@example.test ', []],
  ])('with addresses as user names (%s) finds in "%s" %j', (isEmailUsername, userName, errors) => {
    const form = customerForm(customerFields(settings), { ...rules, isEmailUsername });
    form.controls.Username?.setValue(userName);
    // Sorting makes the comparison independent of the order in which the validators ran.
    expect(Object.keys(form.controls.Username?.errors ?? {}).sort()).toEqual(errors);
  });

  it.each([
    ['anna@', ['pattern']],
    ['anna@bar.example ', []],
  ])('finds in the address "%s" %j', (address, errors) => {
    const form = customerForm(customerFields(settings), rules);
    form.controls.Email?.setValue(address);
    expect(Object.keys(form.controls.Email?.errors ?? {})).toEqual(errors);
  });

  it('keeps what was typed when the settings change', () => {
    const fields = customerFields(settings);
    const before = customerForm(fields, rules);
    // Three spaces satisfy Angular's own required validator, so this error comes from the trimming
    // one.
    before.controls.ContactFirstName?.setValue('   ');
    expect(before.controls.ContactFirstName?.hasError('required')).toBe(true);
    before.controls.Username?.setValue('anna');
    const after = customerForm(
      fields.filter(({ name }) => name !== 'Email'),
      { ...rules, isEmailUsername: true },
      before,
    );
    expect(after.getRawValue()).toEqual({ ContactFirstName: '   ', PhoneNumber: null, Username: 'anna' });
    // The value was set under the rule for plain names; the kept control must be judged again
    // without new typing.
    expect(after.controls.Username?.hasError('valid-email')).toBe(true);
  });
});
