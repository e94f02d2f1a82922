import { get, put } from '#app/api/operation';
import type { AccountSettings } from '#app/api/settings/types';

export type AccountSettingsChange = Partial<
  Pick<AccountSettings, 'enableEmailOrderNotifications' | 'enableSmsOrderNotifications'>
> & { currentLanguageCode?: string };

export const accountOperations = {
  getAccountSettings: get<AccountSettings>('/storefrontapi/kav/account/settings'),
  updateAccountSettings: put<unknown, AccountSettingsChange>('/storefrontapi/kav/account/settings', {
    body: true,
  }),
};
