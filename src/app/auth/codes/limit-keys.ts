import { InjectionToken } from '@angular/core';
import { StorageKey } from '#app/core/config/storage-key';

interface LimitKeys {
  validity: StorageKey;
  attemptsLeft: StorageKey;
  nextAttempt: StorageKey;
  countDown: StorageKey;
}

/** Storage keys of the limits of the sign-in codes. */
const limitKeys: LimitKeys = {
  validity: StorageKey.signInCodeValidity,
  attemptsLeft: StorageKey.signInCodesLeft,
  nextAttempt: StorageKey.nextSignInCode,
  countDown: StorageKey.signInCountDown,
};

/** Whose codes `LoginWithOtpService` looks after. A page with codes of its own provides the service and its keys. */
export const CODE_LIMIT_KEYS = new InjectionToken('storage keys of the limits of codes', {
  factory: () => limitKeys,
});
