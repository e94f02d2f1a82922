/*
 * Describes the requests for accounts, passwords, activation and sign-in, as two tables that
 * become two clients. The current user's record ties several entries together: a kept copy may
 * answer getCurrentUser, so entries that make that copy stale list its address, and the copy is
 * deleted once they finish, even if they fail.
 */
import { get, post } from '#app/api/operation';
import type {
  AccountReply,
  Activation,
  ActivationReply,
  ActivationTokenReply,
  ActivationTokenRequest,
  CurrentUser,
  CurrentUserReply,
  ForgotPasswordRequest,
  NewPassword,
  OtpGenerationResponse,
  PhoneTokenRequest,
  TokenResponse,
  TwoFactorReply,
  TwoFactorRequest,
  UserToken,
} from './types';

const security = '/storefrontapi/kav/security';
/** The address of the record that the background worker keeps for a while. */
export const currentUserPath = `${security}/user`;
/**
 * Shared by the entries below that make the kept user record stale; a new one that changes the
 * record needs it as well.
 */
const outdates = [currentUserPath];

/**
 * An answer to getCurrentUser without a user is treated as a failure, and its kept copy is
 * dropped. The live variant both goes past the background worker and deletes the kept record, so a
 * later getCurrentUser cannot bring the old one back. For updateflag, a flag of false is sent as
 * flag=false, while null or undefined leaves it out of the query.
 */
export const securityOperations = {
  signOut: post<unknown>(`${security}/sign-out`),
  requestPhoneActivationToken: post<OtpGenerationResponse, { userName: string }>(
    `${security}/phone-activation-token`,
    { body: true },
  ),
  forgotPassword: post<OtpGenerationResponse, ForgotPasswordRequest>(`${security}/forgot-password`, {
    body: true,
  }),
  validatePhoneToken: post<AccountReply, PhoneTokenRequest>(`${security}/validate-phone-token`, {
    body: true,
  }),
  resetPassword: post<AccountReply, NewPassword>(`${security}/reset-password`, { body: true }),
  kavResetPassword: post<AccountReply, Record<string, unknown>>(`${security}/change-password`, {
    body: true,
  }),
  requestPasswordResetToken: get<UserToken>(`${security}/reset-password-token`, { isLive: true }),
  validatePasswordResetToken: post<AccountReply, Record<string, unknown>>(
    `${security}/validate-password-reset-token`,
    { body: true },
  ),
  validateActivationToken: post<ActivationTokenReply, ActivationTokenRequest>(
    `${security}/validate-activation-token`,
    { body: true },
  ),
  activate: post<ActivationReply, Activation>(`${security}/activate`, { body: true }),
  simplifiedActivate: post<AccountReply, Record<string, unknown>>(`${security}/activate/simplified`, {
    body: true,
  }),
  sendInvitation: post<unknown, { userId: string }>(`${security}/invitation`, { body: true }),
  getCurrentUser: get<CurrentUserReply>(currentUserPath, { needs: ['user'] }),
  /** Reads the user past all caches, for whoever has just heard that he may do less than before. */
  getCurrentUserNow: get<CurrentUserReply>(currentUserPath, { isLive: true, outdates }),
  getCurrentUserName: get<{ userId: string }>(`${security}/current-username`),
  updateflag: post<boolean, { flag?: boolean | null; body: CurrentUser }>(`${security}/PopUpFlag`, {
    query: ['flag'],
    body: true,
    reply: 'truth',
    outdates,
  }),
  updateTutorialPopup: post<boolean>(`${security}/HideTutorial`, { reply: 'truth', outdates }),
};

/**
 * The two code requests take the same argument and differ in address: the one ending in _1 asks
 * for the code again. Their names become method names, so the suffix is part of what callers use.
 */
export const securityTokensOperations = {
  /** Also the address of the form-encoded token requests, which the sign-in service sends itself. */
  generateTokens: post<TokenResponse>(`${security}/tokens`),
  sendOtpLoginRequest: post<OtpGenerationResponse, { phoneNumber: string; userLanguage: string }>(
    `${security}/send-otp-login`,
    { body: true },
  ),
  sendOtpLoginRequest_1: post<OtpGenerationResponse, { phoneNumber: string; userLanguage: string }>(
    `${security}/resend-otp-login`,
    { body: true },
  ),
  twoFactorAuthentication: post<TwoFactorReply, TwoFactorRequest>(`${security}/twofactor-authentication`, {
    body: true,
  }),
};
