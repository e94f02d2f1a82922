import { accountOperations } from '#app/api/account/operations';
import type { AccountReply, Contact } from '#app/api/security/types';
import { type ApiRoute, on } from '../routes.ts';
import { sentCode } from '../security/one-time-codes.ts';
import type { Account } from '../state.ts';

const done: AccountReply = { succeeded: true, errors: [], errorCodes: [] };
const failed = (errorCode: string, ...errors: string[]): AccountReply => ({
  succeeded: false,
  errors,
  errorCodes: [errorCode],
});

type AcceptanceField =
  'termsAndConditionsAcceptedDate' | 'privacyPolicyAcceptedDate' | 'ageConfirmationAcceptedDate';

function accept({ user }: Account, field: AcceptanceField): string {
  const acceptedDate = new Date().toISOString();
  changeContact(user, { [field]: acceptedDate });
  return acceptedDate;
}

function changeContact(user: Account['user'], changes: Contact): void {
  user.contact = { ...user.contact, ...changes };
}

/** The first request has a code sent to the new address, the second one brings it. */
function confirmChange(token: string | undefined, change: () => void): AccountReply {
  if (token === undefined) return done;
  if (token !== sentCode) return failed('Invalid_Token');
  change();
  return done;
}

export const accountRoutes: ApiRoute[] = [
  on(accountOperations.getReminderPopupState, () => false),
  on(accountOperations.acceptTermsAndConditions, ({ account }) => ({
    acceptedDate: accept(account, 'termsAndConditionsAcceptedDate'),
  })),
  on(accountOperations.acceptPrivacyPolicy, ({ account }) => ({
    acceptedDate: accept(account, 'privacyPolicyAcceptedDate'),
  })),
  on(accountOperations.acceptAgeConfirmation, ({ account }) =>
    accept(account, 'ageConfirmationAcceptedDate'),
  ),
  on(accountOperations.acceptRewardTerms, ({ account }) => {
    changeContact(account.user, { isRewardTermsAccepted: true });
    return {};
  }),
  on(accountOperations.changePassword, ({ account, body }) => {
    if (body.oldPassword !== account.password) return failed('PasswordMismatch', 'Incorrect password.');
    if (body.newPassword.length < 8) {
      return failed('PasswordTooShort', 'Passwords must be at least 8 characters.');
    }
    account.password = body.newPassword;
    return done;
  }),
  on(accountOperations.changeEmail, ({ account: { user }, body }) =>
    confirmChange(body.token, () => (user.email = body.newEmail)),
  ),
  on(accountOperations.changePhoneNumber, ({ account: { user }, body }) =>
    confirmChange(body.token, () => (user.phones = [body.newPhoneNumber])),
  ),
];
