/*
 * Checks the password fields as a user meets them: text is typed into the rendered inputs, and the
 * tests read the listed rules, the mismatch message and the password that the component gives.
 * Each test starts its own store, whose settings must hold the password options before the
 * component is created.
 */
import { TestBed } from '@angular/core/testing';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { NewPassword } from './new-password';

describe('NewPassword', () => {
  // Two of these ask for something when nothing is overridden: eight characters and a digit.
  const passwordOptions = {
    requiredLength: 8,
    requiredUniqueChars: 1,
    requireDigit: true,
    requireLowercase: false,
    requireUppercase: false,
    requireNonAlphanumeric: false,
  };

  async function show(options: Partial<typeof passwordOptions> = {}) {
    const { store } = startStore();
    // Given options replace single defaults, so a test names only the rules that it is about.
    store.dispatch(
      settingsFetched({ ...settingsWith(), passwordOptions: { ...passwordOptions, ...options } }),
    );
    const fixture = TestBed.createComponent(NewPassword);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const [password, repeated] = element.querySelectorAll('input');
    // Setting the value from code raises no event, so the input event is sent by hand; the wait
    // then lets the signals and the template catch up.
    const type = async (field: HTMLInputElement | undefined, text: string) => {
      if (!field) throw new Error('A field is missing');
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    };
    const unmet = () => element.querySelectorAll('.password-rules__rule--error').length;
    return {
      element,
      fixture,
      unmet,
      enter: (text: string) => type(password, text),
      repeat: (text: string) => type(repeated, text),
    };
  }

  it('lists the rules while one is unmet, and gives the password once it is typed twice', async () => {
    const { element, fixture, unmet, enter, repeat } = await show();
    // Nothing is listed at first although the empty password breaks both rules, because the field
    // is not dirty yet.
    expect([unmet(), fixture.componentInstance.password()]).toEqual([0, '']);
    await enter('abc');
    // Three characters of eight and no digit make two unmet rules; those that are switched off do
    // not appear.
    expect(unmet()).toBe(2);
    await enter('abcdefg1');
    expect(element.querySelector('.password-rules')).toBeNull();
    expect(fixture.componentInstance.password()).toBe('');
    await repeat('abcdefg2');
    expect(element.textContent).toContain('password-does-not-match');
    await repeat('abcdefg1');
    expect(element.textContent).not.toContain('password-does-not-match');
    expect(fixture.componentInstance.password()).toBe('abcdefg1');
    await enter('');
    await repeat('');
    // Emptied fields are still dirty, so both rules come back, while two empty texts match and
    // bring no message.
    expect([unmet(), element.textContent?.includes('password-does-not-match')]).toEqual([2, false]);
  });

  it.each([
    ['abcdefg_ 1', ''],
    ['abcdefgé1', 'abcdefgé1'],
  ])('counts the symbols of %s as the server does', async (typed, password) => {
    // The first text is long enough and has a digit, so only its underscore and blank can fail it:
    // neither counts as a symbol, whereas é does.
    const { fixture, enter, repeat } = await show({ requireNonAlphanumeric: true });
    await enter(typed);
    await repeat(typed);
    expect(fixture.componentInstance.password()).toBe(password);
  });

  it('gives no password where there are no rules and nothing is typed', async () => {
    const { fixture } = await show({ requiredLength: 0, requireDigit: false });
    expect(fixture.componentInstance.password()).toBe('');
  });
});
