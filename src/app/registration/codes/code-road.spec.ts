/*
 * Checks how `CodeRoad` reacts to refused codes, to requests for new ones and to a reload. A small
 * subclass answers with whatever reply a test has set, while the timer service and the reducers
 * are the real ones. Limits pass through `localStorage`, so a test fills it before the road is
 * made. Results are read from the shown alert and from the pair of refused and blocked.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Observable, of } from 'rxjs';
import type { AccountReply, OtpGenerationResponse } from '#app/api/security/types';
import { PasswordTimerService, recoveryLimits } from '#app/auth/index';
import { authReducer } from '#app/core/auth-state/reducer';
import { settingsReducer } from '#app/core/settings/reducer';
import { shownAlert } from '../../../testing/shown-alert';
import { CodeRoad } from './code-road';

class Road extends CodeRoad {
  protected override readonly wrongCode = 'A wrong code';
  protected override readonly accept = vi.fn();
  /**
   * Read at the moment of each call and shared by both requests, so a test sets it anew before the
   * next step.
   */
  reply: object = {};

  /**
   * `isFresh` is assigned only after `super` returns; the base class must not read it in its
   * constructor.
   */
  constructor(protected override readonly isFresh: boolean) {
    super(recoveryLimits);
  }

  protected override check(): Observable<AccountReply> {
    return of(this.reply as AccountReply);
  }
  protected override requestCode(): Observable<OtpGenerationResponse> {
    return of(this.reply as OtpGenerationResponse);
  }
}

/**
 * Negative seconds give a moment in the past, such as a code that has expired.
 */
const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();
const wrong = (totalVerificationAttemptsLeft: number) => ({
  succeeded: false,
  errors: ['Invalid_Token'],
  totalVerificationAttemptsLeft,
});
const expired = 'account.activate.errors.sms-token-expiry';

describe('CodeRoad', () => {
  // The stored values must be in place before the road is built, since its constructor takes up a
  // wait that is still running.
  function start(isFresh = true, stored: object = {}): Road {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideStore({ auth: authReducer, settings: settingsReducer })],
    });
    Object.assign(localStorage, stored);
    return TestBed.runInInjectionContext(() => new Road(isFresh));
  }
  const state = (road: Road) => [road.isRefused(), road.isBlocked()];
  const message = () => shownAlert()?.key ?? shownAlert()?.text ?? null;

  // After the name come `isFresh`, the stored limits, the checks left, the validity in seconds,
  // the alert and the state. In the fourth row no count of codes is stored, which parses to NaN
  // and not to 0, so the code is refused without a wait. In the last one both counts are 0, which
  // blocks, and no alert appears.
  it.each([
    ['can be typed again', true, {}, 3, 300, 'A wrong code', [false, false]],
    [
      'can be typed again after a code was sent anew',
      false,
      { left: '0' },
      3,
      300,
      'A wrong code',
      [false, false],
    ],
    ['needs a new one when it is too old', true, {}, 3, -1, expired, [true, false]],
    ['needs a new one after the last try, as long as there is one', true, {}, 0, 300, expired, [true, false]],
    [
      'makes the user wait after the last try of the last one',
      true,
      { left: '0' },
      0,
      300,
      null,
      [true, true],
    ],
  ])('a wrong code %s', async (_, isFresh, { left }: { left?: string }, checks, validity, text, outcome) => {
    const nextPossibleGenerationAttempt = inSeconds(120);
    // The next attempt alone does not block a new road: the second row stores it too and still
    // ends with neither refused nor blocked.
    const stored =
      left === undefined ? {} : { OTPGenerationAttemptLeft: left, nextPossibleGenerationAttempt };
    const road = start(isFresh, stored);
    TestBed.inject(PasswordTimerService).calculateOtpExpiry(inSeconds(validity));
    road.reply = wrong(checks);
    expect(await road.send('111111')).toBe(true);
    expect([message(), state(road)]).toEqual([text, outcome]);
  });

  // Three checks are left, yet the code is refused: only `Invalid_Token` lets the user type again.
  it.each([
    ['in the words of the server', 'Your account is blocked.', 'Your account is blocked.'],
    ['in general words for a code of its own', 'UserIsBlocked', 'shared.errors.request-failed'],
  ])('a refusal that is not about the code is told %s', async (_, error, text) => {
    const road = start();
    road.reply = { succeeded: false, errors: [error], totalVerificationAttemptsLeft: 3 };
    await road.send('111111');
    expect([message(), state(road)]).toEqual([text, [true, false]]);
  });

  // Both cases get the same wait of two minutes at the end. It blocks only the second, because
  // blocked needs a refused code as well as minutes left.
  it.each([
    ['that may still be typed', wrong(3), [false, false]],
    ['after the last try', wrong(0), [true, true]],
  ])('when no new code is sent, leaves one %s to its user', async (_, check, outcome) => {
    const road = start();
    // The new code is the last one: 0 is stored as the codes left, which the check after it relies
    // on.
    road.reply = { succeeded: true, totalGenerationAttemptsLeft: 0, otpValidity: inSeconds(300) };
    expect(await road.resend()).toBe(true);
    expect([message(), state(road)]).toEqual(['registration.sent-again', [false, false]]);
    road.reply = check;
    await road.send('111111');
    road.reply = {
      succeeded: false,
      errors: ['Invalid_Generation_OTP_Attempt'],
      totalGenerationAttemptsLeft: 0,
      nextPossibleGenerationAttempt: inSeconds(120),
    };
    expect(await road.resend()).toBe(false);
    expect([state(road), road.minutesLeft(), localStorage['resendButton']]).toEqual([outcome, 2, 'false']);
  });

  // A wait of 120 seconds survives the reload and blocks at once. One that ended a second ago does
  // not, and its `resendButton` entry is gone.
  it.each([
    [120, true, 'false'],
    [-1, false, undefined],
  ])('after a reload goes on with a wait of %s seconds: %s', (seconds, isBlocked, resendButton) => {
    const nextPossibleGenerationAttempt = inSeconds(seconds);
    const road = start(true, { resendButton: 'false', nextPossibleGenerationAttempt });
    expect([road.isBlocked(), localStorage['resendButton']]).toEqual([isBlocked, resendButton]);
  });
});
