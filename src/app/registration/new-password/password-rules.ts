/*
 * Turns the country's password options into a list of translation keys, each with whether the
 * password meets it. Lengths and kinds of characters are checked by the shared validation service;
 * variety is counted here, by different characters, so that aab has two. The caller joins both
 * lists.
 */
import type { PasswordOptions } from '#app/api/settings/types';
import { FormValidationService, PasswordRules } from '#app/ui/validators/form-validation-service';

/**
 * The type demands a text for every rule, so a rule added to the service's type does not compile
 * until it has one here.
 */
const texts: Record<keyof PasswordRules, string> = {
  requiredLength: 'account.reset-password.errors-messages.min_characters',
  requireDigit: 'shared.input.noDigit',
  requireLowercase: 'shared.input.noLowerCase',
  requireNonAlphanumeric: 'shared.input.noNonAlphanumeric',
  requireUppercase: 'shared.input.noUpperCase',
};

interface JudgedRule {
  key: string;
  isMet: boolean;
}

/** What the country asks of a password, each with whether this one has it. */
export function judgePassword(options: PasswordOptions, password: string): JudgedRule[] {
  const rule = <Value>(value: Value) => ({ value, hasError: false });
  // Every rule goes in without an error, and the answer is read from the returned rules.
  const rules = FormValidationService.passwordValidationByRegexps(
    {
      requiredLength: rule(options.requiredLength),
      requireDigit: rule(options.requireDigit),
      requireLowercase: rule(options.requireLowercase),
      requireNonAlphanumeric: rule(options.requireNonAlphanumeric),
      requireUppercase: rule(options.requireUppercase),
    },
    password,
  );
  // A rule whose value is false or 0 asks for nothing and is dropped, so it is neither listed nor
  // able to fail.
  return Object.entries(rules)
    .filter(([, { value }]) => value)
    .map(([name, { hasError }]) => ({ key: texts[name as keyof PasswordRules], isMet: !hasError }));
}

/** Some flows also ask for different characters. */
export const judgeVariety = ({ requiredUniqueChars }: PasswordOptions, password: string): JudgedRule[] =>
  requiredUniqueChars > 1
    ? [{ key: 'shared.input.noUniqueChars', isMet: new Set(password).size >= requiredUniqueChars }]
    : [];
