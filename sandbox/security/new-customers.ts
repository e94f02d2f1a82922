/*
 * Registers customers in two ways, both confirmed by a one-time code. Invited customers are
 * checked against `invitations`, prove the code in one request and set a password in a later one,
 * which creates the account. The others name an outlet and get a code, and the request that proves
 * it brings the password and creates the account at once. Both share `provenCodes`, which
 * remembers a right code after `checkCode` has used it up.
 */
import { customerRegistrationOperations } from '#app/api/registration/operations';
import type { RegistrationReply, SimplifiedCustomer } from '#app/api/registration/types';
import type { OtpGenerationResponse } from '#app/api/security/types';
import { unregisteredOutlets } from '../areas/outlets.ts';
import type { Place } from '../countries/place.ts';
import { type ApiRoute, onPublic } from '../routes.ts';
import type { State } from '../state.ts';
import { accountOf, accountOfPhone, newCustomer } from './accounts.ts';
import { checkCode, sendCode } from './one-time-codes.ts';

export interface NewCustomersState {
  /** What the sales team has set up, by user name. */
  invitations: Record<string, { referralCode: string; phoneNumber: string }>;
  /** The code that has proved whose phone it is, by user name. It serves until there is a password. */
  provenCodes: Record<string, string>;
}

/**
 * User 10001 has the phone number as referral code, which fits countries where the number serves
 * as the code. User 10002 has no number and so leads to the special refusal for that case.
 */
export const seedNewCustomers = ({ phone }: Place): NewCustomersState => ({
  invitations: {
    'bar-anna': { referralCode: 'ANNA-24', phoneNumber: phone('123456789') },
    '10001': { referralCode: phone('123456789'), phoneNumber: phone('123456789') },
    // Nobody has written down a phone number.
    '10002': { referralCode: '', phoneNumber: '' },
  },
  provenCodes: {},
});

const refuse = (error: string): RegistrationReply => ({ succeeded: false, errors: [error] });

/** Registrations have words of their own for the limits of codes. */
const describeCode = (sent: OtpGenerationResponse): RegistrationReply => ({
  succeeded: sent.succeeded,
  errors: sent.succeeded ? [] : ['resend_token_exceeded'],
  otpValidity: sent.otpValidity,
  totalGenerationAttemptsLeft: sent.totalGenerationAttemptsLeft,
  nextPossibleGenerationAttempt: sent.nextPossibleGenerationAttempt,
});

/** In Cambodia people sign in with their number as they dial it. */
const asDialled = (phone: string): string => phone.replace(/^\+855/, '0');

/**
 * Where the phone number is the referral code, the account is named after it. Invitations, codes
 * and `provenCodes` stay filed under `username` all the same.
 */
const signInName = ({ settings }: State, { referralCode, username }: SimplifiedCustomer): string =>
  settings.enablePhoneNumberSelfRegistrationAsReferralCode ? asDialled(referralCode) : username;

/**
 * The prefix keeps the limits for registration apart from those for activation and password codes.
 */
const codeOwner = (username: string): string => `registration ${username}`;

function proveCode(state: State, username: string, token: string): RegistrationReply {
  // A repeated request with the same token must succeed, although the code itself is gone from
  // `state.codes` after its first use.
  if (state.provenCodes[username] === token) return { succeeded: true, errors: [] };
  const wrong = checkCode(state, codeOwner(username), token);
  if (wrong) {
    // Only the count is passed on. With four checks allowed, the first wrong code is answered with
    // 3 left.
    const { totalVerificationAttemptsLeft } = wrong;
    return { ...refuse('InvalidToken'), totalVerificationAttemptsLeft };
  }
  state.provenCodes[username] = token;
  return { succeeded: true, errors: [] };
}

/**
 * Gives the first reason against the registration, or undefined when there is none. The order
 * decides which error is shown: a missing phone number is reported before the referral codes are
 * compared.
 */
function refusalOf(state: State, customer: SimplifiedCustomer): string | undefined {
  const { username, referralCode } = customer;
  const invitation = state.invitations[username];
  const isPhoneCode = state.settings.enablePhoneNumberSelfRegistrationAsReferralCode;
  if (!invitation) return 'username_not_exist';
  if (isPhoneCode && !invitation.phoneNumber) return 'invalid_referral_code-phoneNumAsRefCode';
  if (invitation.referralCode !== referralCode) return 'invalid_referral_code';
  // A free name makes `accountOf` return undefined, which here means no refusal.
  return accountOf(state, signInName(state, customer)) && 'invalid_username';
}

const simplifiedRoutes: ApiRoute[] = [
  onPublic(customerRegistrationOperations.registerSimplifiedCustomer, ({ state, body }) => {
    const refusal = refusalOf(state, body);
    if (refusal) return { ...refuse(refusal), phoneNumber: '' };
    // The number typed by the customer goes before the one in the invitation.
    const phoneNumber = body.phoneNumber ?? state.invitations[body.username]?.phoneNumber;
    return { ...describeCode(sendCode(state, codeOwner(body.username))), phoneNumber };
  }),
  onPublic(customerRegistrationOperations.changePhoneNumberRequest, ({ state, body }) => {
    const refusal = refusalOf(state, body);
    if (refusal) return refuse(refusal);
    return describeCode(sendCode(state, codeOwner(body.username)));
  }),
  onPublic(customerRegistrationOperations.verifySimplifiedTokenAsync, ({ state, body }) =>
    accountOf(state, signInName(state, body))
      ? refuse('username_verified')
      : proveCode(state, body.username, body.token),
  ),
  onPublic(customerRegistrationOperations.updateSimplifiedPassword, ({ state, body }) => {
    const { username, token, password } = body;
    const phoneNumber = body.phoneNumber ?? state.invitations[username]?.phoneNumber ?? '';
    // The token must be the one noted by `proveCode`, so the verifying request has to come first.
    if (state.provenCodes[username] !== token) return refuse('InvalidToken');
    // Removing the proof stops a second submission of the same token from adding another account.
    delete state.provenCodes[username];
    state.accounts.push(newCustomer(state, signInName(state, body), password, phoneNumber));
    return { succeeded: true, errors: [] };
  }),
];

export const newCustomerRoutes: ApiRoute[] = [
  ...simplifiedRoutes,
  onPublic(customerRegistrationOperations.resendOtpRequest, ({ state, body }) =>
    describeCode(sendCode(state, codeOwner(body.username))),
  ),
  onPublic(customerRegistrationOperations.register, ({ state, body }) => {
    const { ExternalOutletId, Username, PhoneNumber } = body;
    if (!unregisteredOutlets[ExternalOutletId ?? '']) return refuse('invalid_external_id');
    if (!Username || accountOf(state, Username)) return refuse('invalid_username');
    if (accountOfPhone(state, PhoneNumber ?? '')) return refuse('phone_number_used');
    // Nothing is stored about the customer yet. The code is filed under the name as typed, so the
    // verifying request must spell it the same way.
    return describeCode(sendCode(state, codeOwner(Username)));
  }),
  onPublic(customerRegistrationOperations.verifyTokenAsync, ({ state, body }) => {
    const { username, password, phoneNumber, token } = body;
    // When both are missing, the user name is the one reported.
    if (!username || !password) return refuse(username ? 'password_required' : 'username_required');
    // Keeps a repeated request from creating a second account, since `proveCode` would accept the
    // same token again.
    if (accountOf(state, username)) return refuse('username_verified');
    const reply = proveCode(state, username, token);
    if (reply.succeeded) state.accounts.push(newCustomer(state, username, password, phoneNumber ?? ''));
    return reply;
  }),
];
