import { computed, inject, Signal } from '@angular/core';
import { secondsUntil } from '#app/ui/code-boxes/seconds-until';
import { LoginWithOtpService } from './login-with-otp-service';

interface CodeWait {
  /** How long the last code can be typed in. */
  secondsLeft: Signal<number>;
  /** Nobody has a code that could be typed in, or gets one. */
  isBlocked: Signal<boolean>;
  canResend: Signal<boolean>;
}

/** What texts about a wait name: their words bend by `count`. */
export const waitValues = (minutes: number) => ({ count: minutes, timeleft: minutes });

/** What the count-downs of a code and of the wait for the next one allow, on whatever page asks for the code. */
export function codeWait(codeEnd: () => number | null): CodeWait {
  const { minutesLeft } = inject(LoginWithOtpService);
  const secondsLeft = secondsUntil(codeEnd);
  return {
    secondsLeft,
    // The last code before a wait is as good as the others.
    isBlocked: computed(() => minutesLeft() > 0 && secondsLeft() === 0),
    canResend: computed(() => minutesLeft() === 0 && secondsLeft() === 0),
  };
}
