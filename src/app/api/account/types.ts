import type { AccountSettings } from '#app/api/settings/types';

export type AccountSettingsChange = Partial<
  Pick<AccountSettings, 'enableEmailOrderNotifications' | 'enableSmsOrderNotifications'>
> & { currentLanguageCode?: string };

export interface PasswordChange {
  oldPassword: string;
  newPassword: string;
  newPasswordConfirmation: string;
}

/** Without a token the server sends a code to the new address, with it the change is made. */
export interface EmailChange {
  newEmail: string;
  token?: string;
}

export interface PhoneNumberChange {
  newPhoneNumber: string;
  token?: string;
}

export interface Acceptance {
  acceptedDate: string;
}
