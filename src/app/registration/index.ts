export { MissingContact } from './recovery/missing-contact';
export { ResetPassword } from './recovery/reset-password';
export { SmsVerification } from './recovery/sms-verification';
export { VerifyIdentity } from './recovery/verify-identity';
