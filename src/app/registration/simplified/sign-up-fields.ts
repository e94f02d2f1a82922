import type { AppSettings } from '#app/api/settings/types';
import type { CountryRules } from '#app/core/country/country-rules';

export interface SignUpField {
  control: 'phoneNumber' | 'username' | 'referralCode';
  /** The last part of its caption's key. */
  name: string;
  isPhone?: boolean;
  /** Translation keys. */
  patternError?: string;
  placeholder?: string;
  explanation?: string;
}

/** What ids and referral codes of outlets look like where they are handed out. */
export const identifierPattern = '^[a-zA-Z0-9][a-zA-Z0-9@._-]{0,255}$';

const texts = 'account.self-registration.';

/** What identifies the outlet, as the sales team of the country hands it out. */
export function signUpFields(
  settings: AppSettings,
  { activatesById, explainsActivation }: CountryRules,
): SignUpField[] {
  if (activatesById) {
    return [
      { control: 'username', name: 'outletId', patternError: `${texts}patternErrors.outletId` },
      { control: 'referralCode', name: 'referral-code', patternError: `${texts}patternErrors.ReferralCode` },
    ];
  }
  const explanation = explainsActivation ? `${texts}tally-number-tooltip` : undefined;
  if (!settings.enablePhoneNumberSelfRegistrationAsReferralCode) {
    return [
      { control: 'phoneNumber', name: 'phone-number', isPhone: true },
      { control: 'username', name: 'username', explanation },
      { control: 'referralCode', name: 'referral-code' },
    ];
  }
  const name = settings.useSemIDInSimplifiedSelfRegistrationAccount ? 'tally-number' : 'outletId';
  const phone: SignUpField = { control: 'referralCode', name: 'phone-number', isPhone: true };
  return [
    { control: 'username', name, explanation },
    explainsActivation
      ? {
          ...phone,
          placeholder: 'account.simplified-customer-self-registration.sign-up.phone-placeholder',
          explanation: `${texts}mobile-number-tooltip`,
        }
      : phone,
  ];
}
