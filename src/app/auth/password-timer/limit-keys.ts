interface CodeLimitKeys {
  /** "false" while no new code may be asked for. */
  resendButton: string;
  nextAttempt: string;
  attemptsLeft: string;
}

/** Storage keys by which the pages that ask for a new password share the limits of the codes. */
export const recoveryLimits: CodeLimitKeys = {
  resendButton: 'resendButton',
  nextAttempt: 'nextPossibleGenerationAttempt',
  attemptsLeft: 'OTPGenerationAttemptLeft',
};

/** The same for the activation of an account. */
export const activationLimits: CodeLimitKeys = {
  resendButton: 'activationResendButton',
  nextAttempt: 'activationNextPossibleGenerationAttempt',
  attemptsLeft: 'activationOTPGenerationAttemptLeft',
};
