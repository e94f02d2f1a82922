import { AbstractControl } from '@angular/forms';

/** A translation key, or a text as it is. */
export interface ErrorMessage {
  key?: string;
  parameters?: Record<string, unknown>;
  text?: string;
}

const keys: Record<string, string> = {
  noUniqueChars: 'shared.input.noUniqueChars',
  noNonAlphanumeric: 'shared.input.noNonAlphanumeric',
  noLowerCase: 'shared.input.noLowerCase',
  noUpperCase: 'shared.input.noUpperCase',
  noDigit: 'shared.input.noDigit',
  passwordMatch: 'account.change-password.password-does-not-match',
  confirmPasswordMatch: 'shared.input.confirm-password-match',
  email: 'shared.input.mail-format',
  'no-spacing': 'account.self-registration.input-errors.username.no-spacing',
  'minimum-character': 'account.self-registration.input-errors.username.minimum-character',
  'require-character': 'account.self-registration.input-errors.username.require-character',
  'username-character': 'account.self-registration.input-errors.username.allowed-characters',
  'minlength-username': 'account.self-registration.input-errors.username.minlength',
  'maxlength-username': 'account.self-registration.input-errors.username.maxlength',
  'start-end-special-character': 'account.self-registration.input-errors.username.startend-specialcharacter',
  'symbol-error': 'account.self-registration.input-errors.username.symbol',
  'valid-email': 'account.self-registration.input-errors.username.valid-email',
};

/** The message for one entry of a control's errors; none where the entry has no words of its own. */
export function messageOf(name: string, value: unknown, requiredKey: string): ErrorMessage[] {
  switch (name) {
    case 'required':
    case 'isEmpty':
      return [{ key: requiredKey }];
    case 'custom':
      return [{ text: String(value) }];
    // The second name is that of signal forms.
    case 'minlength':
    case 'minLength': {
      const { requiredLength, minLength } = value as { requiredLength?: number; minLength?: number };
      const parameters = { count: requiredLength ?? minLength };
      return [{ key: 'account.reset-password.errors-messages.min_characters', parameters }];
    }
    case 'tinMessageKey':
    case 'customRegExpPatternMessageKey':
      return [{ key: String(value) }];
  }
  const key = keys[name];
  const text = (value as { message?: string }).message;
  return key ? [{ key }] : text ? [{ text }] : [];
}

/** User name and password are asked for by their names, under which their form holds them. */
export function requiredMessageOf(control: AbstractControl | null | undefined): string {
  const siblings = control?.parent?.controls ?? {};
  const name = Object.entries(siblings).find(([, sibling]) => sibling === control)?.[0];
  if (name === 'userName') return 'shared.input.user-name-required';
  if (name === 'password') return 'shared.input.password-required';
  return 'shared.input.required';
}
