/*
 * Records what users accept and change about their own account: consents, password, email address
 * and phone number. The handlers write to the account that comes with the request. Refusals are
 * not thrown but returned as replies with an error code, and the changes of email and phone share
 * one path that may ask for a code first.
 */
import { accountOperations } from '#app/api/account/operations';
import type { AccountReply, Contact } from '#app/api/security/types';
import { FeatureName } from '#app/core/config/feature-name';
import { isFeatureOn } from '../context.ts';
import { type ApiRoute, on } from '../routes.ts';
import { sentCode } from '../security/one-time-codes.ts';
import type { Account } from '../state.ts';

/**
 * One object answers for all successes here, so nobody may change it.
 */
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
  // The same timestamp is stored and returned, so the client shows what the account holds.
  changeContact(user, { [field]: acceptedDate });
  return acceptedDate;
}

/**
 * Puts a merged copy in place of the contact, which also works where the user has none yet.
 * Whoever still holds the old object does not see the change.
 */
function changeContact(user: Account['user'], changes: Contact): void {
  user.contact = { ...user.contact, ...changes };
}

/** Where a country asks for a code, the first request has it sent to the new contact, and the second one brings it. */
function confirmChange(needsCode: boolean, token: string | undefined, change: () => void): AccountReply {
  // This reply equals that of a finished change, though nothing has changed yet. Where no code is
  // needed, a token that comes along is ignored.
  if (needsCode && token === undefined) return done;
  if (needsCode && token !== sentCode) return failed('Invalid_Token');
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
    // The old password is checked first, so a wrong one is reported even if the new one is too
    // short as well. Seven characters are refused, eight pass.
    if (body.oldPassword !== account.password) return failed('PasswordMismatch', 'Incorrect password.');
    if (body.newPassword.length < 8) {
      return failed('PasswordTooShort', 'Passwords must be at least 8 characters.');
    }
    account.password = body.newPassword;
    return done;
  }),
  on(accountOperations.changeEmail, ({ state, account: { user }, body }) =>
    confirmChange(isFeatureOn(state, FeatureName.ChangeEmailAddressVerificationEmail), body.token, () => {
      user.email = body.newEmail;
    }),
  ),
  on(accountOperations.changePhoneNumber, ({ state, account: { user }, body }) =>
    confirmChange(isFeatureOn(state, FeatureName.ChangePhoneNumberVerificationSms), body.token, () => {
      // The new number replaces the whole list, however many there were.
      user.phones = [body.newPhoneNumber];
    }),
  ),
];
