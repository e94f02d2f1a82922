import { StorageKey } from '#app/core/config/storage-key';

export interface CodeLimitKeys {
  /** "false" while no new code may be asked for. */
  resendButton: StorageKey;
  nextAttempt: StorageKey;
  attemptsLeft: StorageKey;
}

/** Storage keys by which the pages that ask for a new password share the limits of the codes. */
export const recoveryLimits: CodeLimitKeys = {
  resendButton: StorageKey.recoveryCodeButton,
  nextAttempt: StorageKey.nextRecoveryCode,
  attemptsLeft: StorageKey.recoveryCodesLeft,
};

/** Limits the codes that activate an account. */
export const activationLimits: CodeLimitKeys = {
  resendButton: StorageKey.activationCodeButton,
  nextAttempt: StorageKey.nextActivationCode,
  attemptsLeft: StorageKey.activationCodesLeft,
};
