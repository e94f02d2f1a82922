import { get, post, put } from '#app/api/operation';
import type { AccountReply } from '#app/api/security/types';
import type { AccountSettings } from '#app/api/settings/types';
import type {
  Acceptance,
  AccountSettingsChange,
  EmailChange,
  PasswordChange,
  PhoneNumberChange,
} from './types';

const account = '/storefrontapi/kav/account';

export const accountOperations = {
  getAccountSettings: get<AccountSettings>(`${account}/settings`),
  updateAccountSettings: put<unknown, AccountSettingsChange>(`${account}/settings`, { body: true }),
  /** True when the reminder is due. */
  getReminderPopupState: get<boolean, { userId: string; popupReminderType: 'ChangePassword' }>(
    `${account}/{userId}/{popupReminderType}/GetReminderPopupState`,
    { reply: 'truth' },
  ),
  logout: post<unknown, unknown>(`${account}/logout`, { body: true }),
  changePassword: post<AccountReply, PasswordChange>(`${account}/password`, { body: true }),
  changeEmail: post<AccountReply, EmailChange>(`${account}/email`, { body: true }),
  changePhoneNumber: post<AccountReply, PhoneNumberChange>(`${account}/phone`, { body: true }),
  acceptRewardTerms: put<unknown>(`${account}/reward-terms`),
  acceptTermsAndConditions: put<Acceptance, { ovaroTermsAndConditionsAcceptedDate: null }>(
    `${account}/terms-and-conditions/accepted`,
    { body: true },
  ),
  acceptPrivacyPolicy: put<Acceptance, { ovaroPrivacyPolicyAcceptedDate: null }>(
    `${account}/privacy-policy/accepted`,
    { body: true },
  ),
  /** Answers the date of the acceptance. */
  acceptAgeConfirmation: put<string>(`${account}/age-confirmation/accepted`),
  migratedUser: put<unknown>(`${account}/migrated-user`),
  verifyPhoneNumber: post<unknown, unknown>(`${account}/phone-number-verification`, { body: true }),
};
