import { get, post, put } from '#app/api/operation';
import { currentUserPath } from '#app/api/security/operations';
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
const settings = `${account}/settings`;
const outdates = [currentUserPath];

export const accountOperations = {
  getAccountSettings: get<AccountSettings>(settings),
  /** For whoever has to know whether a change has arrived. */
  getAccountSettingsNow: get<AccountSettings>(settings, { isLive: true }),
  updateAccountSettings: put<unknown, AccountSettingsChange>(settings, {
    body: true,
    outdates: [...outdates, settings],
  }),
  /** True when the reminder is due. */
  getReminderPopupState: get<boolean, { userId: string; popupReminderType: 'ChangePassword' }>(
    `${account}/{userId}/{popupReminderType}/GetReminderPopupState`,
    { reply: 'truth' },
  ),
  logout: post<unknown, unknown>(`${account}/logout`, { body: true }),
  changePassword: post<AccountReply, PasswordChange>(`${account}/password`, { body: true }),
  changeEmail: post<AccountReply, EmailChange>(`${account}/email`, { body: true, outdates }),
  changePhoneNumber: post<AccountReply, PhoneNumberChange>(`${account}/phone`, { body: true, outdates }),
  acceptRewardTerms: put<unknown>(`${account}/reward-terms`, { outdates }),
  acceptTermsAndConditions: put<Acceptance, { ovaroTermsAndConditionsAcceptedDate: null }>(
    `${account}/terms-and-conditions/accepted`,
    { body: true, outdates },
  ),
  acceptPrivacyPolicy: put<Acceptance, { ovaroPrivacyPolicyAcceptedDate: null }>(
    `${account}/privacy-policy/accepted`,
    { body: true, outdates },
  ),
  /** The server answers the date of the acceptance. */
  acceptAgeConfirmation: put<string>(`${account}/age-confirmation/accepted`, { outdates }),
  migratedUser: put<unknown>(`${account}/migrated-user`, { outdates }),
  verifyPhoneNumber: post<unknown, unknown>(`${account}/phone-number-verification`, { body: true }),
};
