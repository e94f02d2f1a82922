import type { ChildContactsSearchResult } from '#app/api/child-contacts/types';

export const UserType = {
  Anonymous: 'Anonymous',
  Consumer: 'Consumer',
  Customer: 'Customer',
  Distributor: 'Distributor',
  SubDistributor: 'SubDistributor',
  OpcoDistributor: 'OpcoDistributor',
  SalesRepresentative: 'SalesRepresentative',
  VanSalesMan: 'VanSalesMan',
} as const;

export type UserType = (typeof UserType)[keyof typeof UserType];

export interface Address {
  line1?: string;
  line2?: string;
  city?: string;
  regionName?: string;
  postalCode?: string;
  phone?: string;
}

/** What an outlet or its organization may still owe. */
interface Credit {
  creditAmount?: number;
  creditTerms?: string;
  outstandingAmount?: number;
  isCashCreditTerms?: boolean;
}

/** A place that is ordered for: a bar, a shop, a restaurant. */
export interface Outlet extends Credit {
  id: string;
  outerId?: string;
  /** The sales organisation's number, by which links from outside name the outlet. */
  semId?: string;
  name?: string;
  addresses?: Address[];
  channel?: string;
  subChannel?: string;
  outletType?: string;
  outletClassification?: string;
  customerType?: string;
  /** The sales representative who looks after the outlet. */
  ruvRepresentativeName?: string;
  ruvRepresentativePhoneNumber?: string;
  userGroups?: string[];
  isLoyaltyDisabled?: boolean;
  /** The outlet gets no deliveries until its bills are paid. */
  isBlocked?: boolean;
  isCashOutlet?: boolean;
  showCalculatedPackageValue?: boolean;
  overridePreferredDeliveryWeekStartsAfterWeeks?: number;
  /** The outlet as a customer of the card provider; absent until it has a card there. */
  popCustomerId?: string | null;
}

/** The person behind an account. */
export interface Contact {
  firstName?: string;
  userGroups?: string[];
  isMigratedUser?: boolean;
  isTutorialHide?: boolean;
  isRewardTermsAccepted?: boolean;
  termsAndConditionsAcceptedDate?: string | null;
  privacyPolicyAcceptedDate?: string | null;
  ageConfirmationAcceptedDate?: string | null;
  organization?: Credit & { name?: string };
  /** The outlet that the user orders for now; absent for users without one. */
  outlet?: Outlet;
  outlets?: Outlet[];
  /** The contact manages the accounts of others, who order for the outlets. */
  isParentContact?: boolean;
  canRegisterOutlets?: boolean;
}

export interface CurrentUser {
  id: string;
  userName: string;
  userType: UserType;
  contactId?: string;
  firstName?: string;
  lastName?: string;
  phones?: string[];
  email?: string;
  emails?: string[];
  /** A distributor's own. */
  addresses?: Address[];
  kavPermissions?: string[];
  isPopPilotUser?: boolean;
  /** A distributor's. */
  storeId?: string;
  appDownloadPopup?: boolean;
  userGroups?: string[];
  outlet?: Outlet;
  /** The company that pays. */
  organization?: Credit & { name?: string; paymentMethod?: string };
  contact?: Contact;
  /** The last answer of the child-contact search; added by the client. */
  childContactsSearchResult?: ChildContactsSearchResult;
}

export interface CurrentUserReply {
  user: CurrentUser;
  homePageUrl: string;
}

export interface TokenResponse {
  access_token: string;
  refresh_token?: string;
  /** Seconds. */
  expires_in: number;
  /** A page to go to after the sign-in. */
  redirect_url?: string;
}

export const GrantType = {
  Password: 'password',
  SmsToken: 'sms_token',
  TwoFactorAuthentication: 'twofactor_authentication',
  ExternalAuthentication: 'external_authentication',
  RefreshToken: 'refresh_token',
  IdToken: 'id_token',
} as const;

export type GrantType = (typeof GrantType)[keyof typeof GrantType];

/** A refused request for tokens; which fields are there depends on the reason. */
export interface TokenRefusal {
  error: string;
  remainingLoginAttempts?: number;
  defaultLockOutTime?: string;
  lockOutInterval?: string;
  totalVerificationAttemptsLeft?: number;
  description?: string;
  userId?: string;
  token?: string;
}

export interface OtpGenerationResponse {
  succeeded: boolean;
  statusMessage?: string;
  errors?: string[];
  errorCodes?: string[];
  /** Expiry time of the code. */
  otpValidity?: string;
  totalGenerationAttemptsLeft?: number;
  /** Time from which a new code may be asked for. */
  nextPossibleGenerationAttempt?: string;
  phoneNumber?: string;
  emailId?: string;
  isAlreadyActivated?: boolean;
  error?: { description?: string; userId?: string; token?: string };
}

export interface ForgotPasswordRequest {
  userName: string;
  retrieveUserInfo?: boolean;
  phoneNumber?: string;
  emailId?: string;
}

export interface PhoneTokenRequest {
  userName: string;
  token: string;
  otpMode?: string;
}

/** Business failures come inside a successful reply. */
export interface AccountReply {
  succeeded: boolean;
  errors?: string[];
  errorCodes?: string[];
  userId?: string;
  token?: string;
  /** After a wrong code. */
  totalVerificationAttemptsLeft?: number;
}

/** The token stands in an invitation, or is the code of a text message (`isSms`). */
export interface ActivationTokenRequest {
  userId: string;
  userName: string | null;
  expirationDate: string | null;
  token: string;
  isSms?: boolean;
  fastOnboardingRequest?: boolean;
}

export interface ActivationTokenReply extends AccountReply {
  userName?: string;
  isAlreadyActivated?: boolean;
  isOutdated?: boolean;
  isExpired?: boolean;
}

export interface NewPassword {
  userId: string;
  newPassword: string;
  token: string;
}

export interface Activation extends NewPassword {
  preferredLanguageCode: string | null;
  isSms?: boolean;
  fastOnboardingRequest?: boolean;
}

export interface ActivationReply extends AccountReply {
  /** The new password signs this user in at once. */
  isAutoLogin?: boolean;
  user?: { userName: string };
  redirectUrl?: string;
}

export interface UserToken {
  userId: string;
  token: string;
}

export interface TwoFactorRequest {
  username: string;
  password: string;
  flowType: string;
}

export interface TwoFactorReply {
  status?: boolean;
  errors?: string[];
  errorDescription?: string;
  phoneNumber?: string;
  otpResponse?: {
    otpExpiryTime: string;
    totalAttemptsLeftForOtpGeneration: number;
    nextPossibleTimeToGenerateOtp: string;
  };
}
