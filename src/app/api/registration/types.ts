/** Business failures come inside a successful reply. */
export interface RegistrationReply {
  succeeded: boolean;
  errors?: string[] | Record<string, string>;
  phoneNumber?: string;
  /** Expiry time of the code. */
  otpValidity?: string;
  totalVerificationAttemptsLeft?: number;
  totalGenerationAttemptsLeft?: number;
  /** Time from which a new code may be asked for. */
  nextPossibleGenerationAttempt?: string;
  remainingSecondsWaitingForNextRegistration?: number;
}

export interface SimplifiedCustomer {
  username: string;
  referralCode: string;
  /** Absent when it is the referral code. */
  phoneNumber?: string;
}

export interface SimplifiedCustomerToken extends SimplifiedCustomer {
  token: string;
}

export type NewCustomerField =
  | 'ExternalOutletId'
  | 'OutletName'
  | 'ContactFirstName'
  | 'ContactLastName'
  | 'PhoneNumber'
  | 'Email'
  | 'Username'
  | 'Password'
  | 'ConfirmPassword'
  | 'UserLanguage';

/** As much of it as the country asks for. */
export type NewCustomer = Partial<Record<NewCustomerField, string | null>>;

/** What a new customer has filled in of the form, under other names. */
export interface CustomerToken extends Partial<
  Record<
    | 'username'
    | 'contactFirstName'
    | 'contactLastName'
    | 'email'
    | 'externalOutletId'
    | 'password'
    | 'phoneNumber'
    | 'userLanguage',
    string | null
  >
> {
  token: string;
}

/** The two flows spell the field of the phone number differently. */
export type ResendCodeRequest =
  | { username: string; PhoneNumberforSelfRegistration: string | null }
  | { username: string; phoneNumberforSelfRegistration: string | null };

/** Values of the form; the settings name its fields. */
export type RegistrationForm = Record<string, unknown>;

export interface OutletRegistrationResult {
  isSuccess: boolean;
  /** Texts by field or code. */
  errors?: Record<string, string>;
}

export interface SimplifiedOutletRequest {
  userEmail: string;
  /** The tax number. */
  tin: string;
  outletExternalId: string;
  attemptNumber: number;
}

export interface SimplifiedOutletResult extends OutletRegistrationResult {
  isLastAttempt?: boolean;
}

export interface SimplifiedOutletConfirmation {
  /** Of the request. */
  id: string;
  tin: string;
  outletExternalId: string;
}
