/*
 * Turns the reason for a refused sign-in or code into a text for the alert strip, or opens a
 * dialog when the codes are used up. The method explain splits a reply into a reason and its
 * figures and passes them to handleErrorResponse, which can also be called directly with a code.
 * There messageOf picks the text and fills in the figures and support contacts. A refused password
 * or a locked account is also announced on passwordRefused, before the message appears.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import type { TokenRefusal } from '#app/api/security/types';
import { secondsOf } from '#app/core/dates/time-span';
import { injectCodeTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { refusalReasons } from '#app/core/session/sign-in-refusal';
import { selectSupport } from '#app/core/settings/selectors';
import { ModalService } from '#app/ui/modals/modal-service';

const texts = 'account.login.errors-messages.';

/** What the texts name beside the support contacts. */
export interface RefusalFigures extends Partial<TokenRefusal> {
  /** Until a new code may be asked for. */
  minutesLeft?: number;
}

/** What an answer without a reason of its own means. */
function codeOf(status: number): string | undefined {
  if (status === 403) return 'access_denied';
  if (status === 429) return 'too_many_requests';
  // Angular reports status 0 when no answer came, and that gives undefined. Any other status left
  // here, 400 as well as 503, gives 'server_failing'.
  return status ? 'server_failing' : undefined;
}

/** Says in the alert strip why a sign-in or a code was refused. */
@Service()
export class SignInMessages {
  private readonly alertService = inject(AlertService);
  private readonly codeTextOf = injectCodeTexts();
  private readonly modalService = inject(ModalService);
  private readonly support = inject(Store).selectSignal(selectSupport);

  /** A further try with the same password would only bring the lock nearer. */
  readonly passwordRefused = new Subject<void>();

  /** For a sign-in that did not go through, or a code that was not sent. */
  explain(reply: unknown): void {
    // A reply that is not an HttpErrorResponse, such as one without a token, counts as status 200
    // without a reason and so ends as 'server_failing'.
    const { status, error } = reply instanceof HttpErrorResponse ? reply : { status: 200, error: null };
    const refusal = error as Partial<TokenRefusal> | null;
    // The body may be an HTML page or null. Then there is no reason in it, and the status decides.
    const reason = typeof refusal?.error === 'string' && refusal.error;
    this.handleErrorResponse(reason || codeOf(status), refusal ?? {});
  }

  /** Without a code the server has not answered. */
  handleErrorResponse(code: unknown, refusal: RefusalFigures = {}): void {
    // Subscribers run at once, within this call, so they have finished before the alert is shown.
    if (code === 'invalid_grant' || code === 'access_denied') this.passwordRefused.next();
    if (code === 'verify_token_exceeded' || code === 'resend_token_exceeded') {
      this.modalService.toggleModal('otp-technical-issue-modal', true);
    } else {
      // Anything but a non-empty string becomes the name 'undefined', which has a text of its own
      // about the missing answer.
      this.alertService.error(this.messageOf(typeof code === 'string' && code ? code : 'undefined', refusal));
    }
  }

  private messageOf(code: string, refusal: RefusalFigures): string {
    switch (code) {
      case 'invalid_grant':
        return this.wrongPassword(refusal);
      case 'access_denied':
        // The contacts may be empty; trim then removes the space that is left over.
        return `${this.locked(refusal)} ${this.contacts()}`.trim();
      case refusalReasons.noStore:
        return this.withoutStore();
      case refusalReasons.noDepot:
        return this.text('fulfillment-center-not-assigned');
    }
    // Any other code is itself the name of its text. If both figures are given, the minutes win
    // over the attempts.
    return this.text(code, { count: refusal.minutesLeft ?? refusal.totalVerificationAttemptsLeft });
  }

  private wrongPassword({ remainingLoginAttempts, defaultLockOutTime }: RefusalFigures): string {
    const minutes = Math.ceil(secondsOf(defaultLockOutTime) / 60);
    // The longer text needs both figures. Zero attempts still count as known, but a lock time that
    // is missing or zero leads to the short text.
    return remainingLoginAttempts === undefined || !minutes
      ? this.text('invalid_grant')
      : this.text('invalid_grant-loginAttempts', { count: remainingLoginAttempts, minutes });
  }

  private locked({ lockOutInterval }: RefusalFigures): string {
    // Rounded up here and below, so that nobody is told a time that is too short: 45 seconds stay
    // 45 seconds, 301 seconds become 6 minutes.
    const seconds = Math.ceil(secondsOf(lockOutInterval));
    if (!seconds) return this.text('access_denied');
    return seconds < 60
      ? this.text('access_denied-sec', { count: seconds })
      : this.text('access_denied-min', { count: Math.ceil(seconds / 60) });
  }

  private withoutStore(): string {
    const { contactSupportEmail, contactSupportPhone } = this.support();
    const text = this.text('missing-store-mapping');
    // The added sentence names both contacts, so it is left out unless both values exist. The
    // display switches play no part here, unlike in contacts.
    return contactSupportEmail && contactSupportPhone ? `${text} ${this.text('contact-email-phone')}` : text;
  }

  private contacts(): string {
    const { displayContactSupportEmail, displayContactSupportPhone } = this.support();
    // The order is fixed, as the joined parts must form one of the names contact-email,
    // contact-phone or contact-email-phone.
    const shown = [displayContactSupportEmail && 'email', displayContactSupportPhone && 'phone'].filter(
      Boolean,
    );
    return shown.length ? this.text(['contact', ...shown].join('-')) : '';
  }

  private text(name: string, figures: object = {}): string {
    const { contactSupportEmail: email, contactSupportPhone: phoneNumber } = this.support();
    const otherwise = this.codeTextOf('shared.errors.request-failed', '');
    // A code without a text falls back to the general one, so that no raw code from a server
    // reaches the strip. Figures come last and would replace a contact of the same name.
    return this.codeTextOf(texts + name, otherwise, { email, phoneNumber, ...figures });
  }
}
