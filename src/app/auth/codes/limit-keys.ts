/** Storage keys of the limits of the sign-in codes. */
export const limitKeys = {
  validity: 'LoginOtpValidity',
  attemptsLeft: 'LoginOtpGenerationAttemptsLeft',
  nextAttempt: 'LoginNextPossibleGenerationAttempt',
  countDown: 'LoginCountDownDuration',
} as const;
