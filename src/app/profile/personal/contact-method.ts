import type { Observable } from 'rxjs';
import type { AccountReply, CurrentUser } from '#app/api/security/types';
import type { UserService } from '#app/auth/index';

/** What belongs to the user and can be proved with a code. */
export type ContactMethod = 'Phone' | 'Email';

interface ContactWay {
  /** While this feature is on, a change holds only once the user has typed the code that goes to the new contact. */
  codeFeature: 'ChangePhoneNumberVerificationSms' | 'ChangeEmailAddressVerificationEmail';
  /** The end of the key of the text that asks for the code. */
  codeText: string;
  change: (userService: UserService, contact: string, code?: string) => Observable<AccountReply>;
  read: (user: CurrentUser) => string;
  write: (user: CurrentUser, contact: string) => Partial<CurrentUser>;
}

export const contactWays: Record<ContactMethod, ContactWay> = {
  Phone: {
    codeFeature: 'ChangePhoneNumberVerificationSms',
    codeText: 'phone',
    change: (userService, phone, code) => userService.changePhone(phone, code),
    read: ({ phones }) => phones?.[0] ?? '',
    write: ({ phones }, phone) => ({ phones: [phone, ...(phones ?? []).slice(1)] }),
  },
  Email: {
    codeFeature: 'ChangeEmailAddressVerificationEmail',
    codeText: 'mail',
    change: (userService, email, code) => userService.changeEmail(email, code),
    read: ({ email, emails }) => email || emails?.[0] || '',
    write: ({ emails }, email) => ({ email, ...(emails && { emails: [email, ...emails.slice(1)] }) }),
  },
};
