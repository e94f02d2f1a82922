import { HttpErrorResponse } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { of, throwError } from 'rxjs';
import type { OtpGenerationResponse, TwoFactorReply } from '#app/api/security/types';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsReducer } from '#app/core/settings/reducer';
import { SignInService } from '../session/sign-in-service';
import { RememberedAccount } from '../sign-in/remembered-account';
import { SignInMessages } from '../sign-in/sign-in-messages';
import { CodeSignIn } from './code-sign-in';
import { LoginWithOtpService } from './login-with-otp-service';
import { PhoneFlow } from './phone-flow';
import { TwoFactorFlow } from './two-factor-flow';

@Component({ template: '' })
class Page {}

const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();
const failure = (status: number, error: unknown = null) => new HttpErrorResponse({ status, error });
const credentials = { userName: 'ann', password: 'secret' };
const child = { description: 'activate_child_account', userId: 'u-9', token: 't-9' };

describe('CodeFlow', () => {
  const signInService = {
    authenticate: vi.fn(),
    getOtp: vi.fn(),
    twoFactorAuthentication: vi.fn(),
  };
  const handleErrorResponse = vi.fn();
  const remember = vi.fn();
  const loadAfterSignIn = vi.fn();
  let codeSignIn: CodeSignIn;

  beforeEach(() => {
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        CodeSignIn,
        provideEffects(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ settings: settingsReducer }),
        { provide: UserDataLoader, useValue: { loadAfterSignIn } },
        { provide: RememberedAccount, useValue: { remember } },
        { provide: SignInMessages, useValue: { handleErrorResponse, explain: () => handleErrorResponse() } },
        { provide: SignInService, useValue: signInService },
      ],
    });
    codeSignIn = TestBed.inject(CodeSignIn);
  });

  afterEach(() => void vi.useRealTimers());

  const said = () => handleErrorResponse.mock.lastCall?.[0] as unknown;
  const minutesLeft = () => TestBed.inject(LoginWithOtpService).minutesLeft();

  async function askWithPassword(reply: TwoFactorReply | HttpErrorResponse): Promise<void> {
    signInService.twoFactorAuthentication.mockReturnValue(
      reply instanceof HttpErrorResponse ? throwError(() => reply) : of(reply),
    );
    await codeSignIn.begin(() => new TwoFactorFlow(credentials, true));
  }

  const sent = (attemptsLeft: number, validSeconds = 280): TwoFactorReply => ({
    status: true,
    phoneNumber: '+420777123456',
    otpResponse: {
      otpExpiryTime: inSeconds(validSeconds),
      totalAttemptsLeftForOtpGeneration: attemptsLeft,
      nextPossibleTimeToGenerateOtp: inSeconds(600),
    },
  });

  async function askWithPhone(reply: Partial<OtpGenerationResponse>): Promise<void> {
    codeSignIn.loginWithOtp();
    signInService.getOtp.mockReturnValue(of(reply));
    await codeSignIn.begin(() => new PhoneFlow('+420777123456', false));
  }

  it.each([
    // What the server says of the code, generations left, seconds of validity: text, minutes to wait, usable, counted
    [{ error: 'Invalid_Token', totalVerificationAttemptsLeft: 3 }, 2, 280, 'Invalid_Token', 0, true, false],
    [{ error: 'Invalid_Token', totalVerificationAttemptsLeft: 3 }, 2, -5, 'Expired_Token', 0, false, false],
    [{ error: 'Invalid_Token', totalVerificationAttemptsLeft: 3 }, 0, -5, undefined, 10, false, false],
    [
      { error: 'Invalid_Token', totalVerificationAttemptsLeft: 3 },
      2,
      NaN,
      'invalid_id_token',
      0,
      false,
      true,
    ],
    [
      { error: 'Reached_Max_Attempts', totalVerificationAttemptsLeft: 0 },
      0,
      280,
      undefined,
      10,
      false,
      false,
    ],
    [
      { error: 'Reached_Max_Attempts', totalVerificationAttemptsLeft: 0 },
      2,
      280,
      'Reached_Max_Attempts',
      0,
      false,
      true,
    ],
    [{ error: 'no_active_outlets' }, 2, 280, 'no_active_outlets', 0, false, false],
    [null, 2, 280, undefined, 0, true, true],
  ])(
    'after %j with %s more codes and %s s left says %s',
    async (error, left, seconds, text, wait, isUsable, isCounted) => {
      const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
      const reply = sent(left);
      await askWithPassword(reply);
      localStorage.setItem('LoginOtpValidity', Number.isNaN(seconds) ? '' : inSeconds(seconds));
      signInService.authenticate.mockResolvedValue(failure(error ? 400 : 0, error));
      await codeSignIn.flow()?.verify('111111');
      expect(said()).toBe(text);
      expect(handleErrorResponse).toHaveBeenCalledTimes(wait ? 0 : 1);
      expect(minutesLeft()).toBe(wait);
      expect(codeSignIn.flow()?.codeEnd() !== null).toBe(isUsable);
      expect(dispatch).toHaveBeenCalledTimes(isCounted ? 1 : 0);
    },
  );

  it.each([
    [failure(0), 'password', undefined],
    [failure(503, { errors: ['Unavailable'] }), 'password', undefined],
    [failure(409), 'password', 'password_expired'],
    [failure(400, { errors: ['Unknown user.'] }), 'password', 'unknown_user'],
    [failure(400, { errors: ['The username/password couple is invalid.'] }), 'password', 'invalid_grant'],
    [failure(400, { errors: ['access_denied'] }), 'password', 'access_denied'],
    [
      failure(400, { errors: ['Invalid_Generation_OTP_Attempt'], ...sent(0) }),
      'password',
      'generation_blocked',
    ],
    [
      failure(400, { errors: ['Invalid_Generation_OTP_Attempt'], ...sent(1) }),
      'password',
      'Invalid_Generation_OTP_Attempt',
    ],
    [{ status: false, errors: ['resend_token_exceeded'] }, 'password', 'resend_token_exceeded'],
    [failure(400, { errors: ['missing_phone_number'] }), 'phone-missing', undefined],
    [failure(400, { errorDescription: 'Not a phone number' }), 'phone-format', undefined],
  ])('after a password, the reply %o leads to the step %s and says %s', async (reply, step, text) => {
    await askWithPassword(reply);
    expect([codeSignIn.step(), said()]).toEqual([step, text]);
    expect(remember).not.toHaveBeenCalled();
  });

  it('keeps the last code before a wait usable, and the credentials once a token has come', async () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    await askWithPassword(sent(0));
    const flow = codeSignIn.flow();
    expect([codeSignIn.step(), minutesLeft()]).toEqual(['code', 10]);
    expect((flow?.codeEnd() ?? 0) - Date.now()).toBe(300_000);

    signInService.authenticate.mockResolvedValue({ access_token: 'at-1', expires_in: 3600 });
    await Promise.all([flow?.verify('123456'), flow?.verify('123456')]);
    expect(signInService.authenticate).toHaveBeenCalledTimes(1);
    expect(remember).toHaveBeenCalledExactlyOnceWith(credentials);
    expect(loadAfterSignIn).toHaveBeenCalledOnce();
  });

  it.each<[Partial<OtpGenerationResponse>, unknown, number]>([
    [{ succeeded: false, errorCodes: ['invalid_phone_number'] }, 'invalid_phone_number', 0],
    [{ succeeded: false }, 'cannot_send_otp', 0],
    [
      { succeeded: false, totalGenerationAttemptsLeft: 0, nextPossibleGenerationAttempt: inSeconds(240) },
      undefined,
      4,
    ],
  ])('stays with the phone number after %j', async (reply, text, wait) => {
    await askWithPhone(reply);
    expect([codeSignIn.step(), said(), minutesLeft()]).toEqual(['phone', text, wait]);
  });

  it('leaves no name in the form to whoever has come in by phone and wants none kept', async () => {
    await askWithPhone({ succeeded: true });
    signInService.authenticate.mockResolvedValue({ access_token: 'at-1', expires_in: 3600 });
    await codeSignIn.flow()?.verify('123456');
    expect(remember).toHaveBeenCalledExactlyOnceWith(null);
  });

  it('leads a child contact without a password to the page for the first one', async () => {
    await askWithPhone({ succeeded: false, errorCodes: [], error: child });
    await vi.waitFor(() =>
      expect(TestBed.inject(Router).url).toBe(
        '/account/reset-password?userId=u-9&token=t-9&childContactActivation=true',
      ),
    );
  });
});
