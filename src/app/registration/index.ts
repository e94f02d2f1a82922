export { FormRequest } from './form-request';
export { IdentityChoice } from './recovery/identity-choice';
export { MissingContact } from './recovery/missing-contact';
export type { Channel } from './recovery/recovery-code';
export { RecoveryCodeStep } from './recovery/recovery-code-step';
export { VerifyIdentity } from './recovery/verify-identity';
