/*
 * Describes the requests of customer and outlet registration, as two tables that become two
 * clients. Every entry is a POST whose whole argument is the body, so callers pass the record
 * itself and not an object with a body field.
 */
import { post } from '#app/api/operation';
import type {
  CustomerToken,
  NewCustomer,
  OutletRegistrationResult,
  RegistrationForm,
  RegistrationReply,
  ResendCodeRequest,
  SimplifiedCustomer,
  SimplifiedCustomerToken,
  SimplifiedOutletConfirmation,
  SimplifiedOutletRequest,
  SimplifiedOutletResult,
} from './types';

const customers = '/storefrontapi/kav/customer-registration';
const outlets = '/storefrontapi/kav/outlet-registration';

/**
 * The simplified flow has its own addresses for registering, checking the token and setting the
 * password, while register and verifyTokenAsync serve the full form. Note that register posts to
 * the bare customers address, so a change to that constant moves it too.
 */
export const customerRegistrationOperations = {
  verifySimplifiedTokenAsync: post<RegistrationReply, SimplifiedCustomerToken>(
    `${customers}/verify-simplified-token`,
    { body: true },
  ),
  registerSimplifiedCustomer: post<RegistrationReply, SimplifiedCustomer>(`${customers}/simplified`, {
    body: true,
  }),
  updateSimplifiedPassword: post<RegistrationReply, SimplifiedCustomerToken & { password: string }>(
    `${customers}/update-simplified-password`,
    { body: true },
  ),
  resendOtpRequest: post<RegistrationReply, ResendCodeRequest>(`${customers}/resend-otp`, { body: true }),
  changePhoneNumberRequest: post<RegistrationReply, SimplifiedCustomer>(`${customers}/change-phonenumber`, {
    body: true,
  }),
  register: post<RegistrationReply, NewCustomer>(customers, { body: true }),
  verifyTokenAsync: post<RegistrationReply, CustomerToken>(`${customers}/verify-token`, { body: true }),
};

/**
 * The simplified request and its confirmation are separate calls: the confirmation repeats tin and
 * outletExternalId and adds an id. The other three take a free record, so the compiler does not
 * check their field names.
 */
export const outletRegistrationOperations = {
  createAnonymousUserRequest: post<OutletRegistrationResult, RegistrationForm>(`${outlets}/anonymous-user`, {
    body: true,
  }),
  createGroupAccountRequest: post<OutletRegistrationResult, RegistrationForm>(`${outlets}/group-account`, {
    body: true,
  }),
  createSalesRepresentativeRequest: post<OutletRegistrationResult, RegistrationForm>(
    `${outlets}/sales-representative`,
    { body: true },
  ),
  createSimplifiedRegistrationRequest: post<SimplifiedOutletResult, SimplifiedOutletRequest>(
    `${outlets}/simplified`,
    { body: true },
  ),
  confirmSimplifiedRegistrationRequest: post<OutletRegistrationResult, SimplifiedOutletConfirmation>(
    `${outlets}/simplified/confirm`,
    { body: true },
  ),
};
