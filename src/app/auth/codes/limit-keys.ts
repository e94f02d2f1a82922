import { InjectionToken } from '@angular/core';

/** Storage keys of the limits of the sign-in codes. */
export const limitKeys = {
  validity: 'LoginOtpValidity',
  attemptsLeft: 'LoginOtpGenerationAttemptsLeft',
  nextAttempt: 'LoginNextPossibleGenerationAttempt',
  countDown: 'LoginCountDownDuration',
};

/** Whose codes `LoginWithOtpService` looks after. A page with codes of its own provides the service and its keys. */
export const CODE_LIMIT_KEYS = new InjectionToken('storage keys of the limits of codes', {
  factory: () => limitKeys,
});
