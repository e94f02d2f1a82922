export * from './form-request';
export * from './recovery/identity-choice';
export * from './recovery/missing-contact';
export type { Channel } from './recovery/recovery-code';
export * from './recovery/recovery-code-step';
export * from './recovery/verify-identity';
