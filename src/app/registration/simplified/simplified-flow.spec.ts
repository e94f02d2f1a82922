/*
 * Runs the flow against a fake HTTP backend and checks the step it ends at, the alert shown and
 * what is kept. Each test builds a fresh flow with `start`, then lets `register` or `answer` make
 * a call and reply to its single request. Sign-in is a stub, so no test gets as far as loading
 * user data.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { TranslateService } from '@ngx-translate/core';
import type { RegistrationReply } from '#app/api/registration/types';
import { LoginWithOtpService, SignInService } from '#app/auth/index';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { StorageKey } from '#app/core/config/storage-key';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { registrationCodeLimits } from '../codes/registration-code';
import { SimplifiedFlow } from './simplified-flow';

/**
 * Each text is worded differently, so that an alert shows which key was chosen; `cannot_send_otp`
 * stands in two places for just that reason.
 */
const texts = {
  account: {
    activate: {
      errors: { 'sms-token-expiry': 'a new code is needed' },
      resend_token_not_enough_time: 'wait 30 seconds',
    },
    'self-registration': { errors: { cannot_send_otp: 'no code sent' } },
    'simplified-customer-self-registration': {
      errors: {
        'bad-request': 'start anew',
        'sms-invalid-token': 'wrong code, {{ count }} left',
        cannot_send_otp: 'no code for this number',
        invalid_referral_code: 'unknown referral code',
        'invalid_referral_code-phoneNumAsRefCode': 'unknown phone',
        register_customer_not_enough_time: 'wait {{ count }}',
      },
    },
    login: { 'errors-messages': { access_denied: 'it is locked' } },
  },
  registration: { 'token-has-served': 'used already' },
  shared: { errors: { 'request-failed': 'did not work' } },
};
const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();
/**
 * A reply to a sent code. By default it runs for 280 seconds, leaves two more codes and allows the
 * next one in 600 seconds.
 */
const sent = (attemptsLeft = 2, seconds = 280): RegistrationReply => ({
  succeeded: true,
  phoneNumber: '+420777000111',
  otpValidity: inSeconds(seconds),
  totalGenerationAttemptsLeft: attemptsLeft,
  nextPossibleGenerationAttempt: inSeconds(600),
});
const refused = (error: string, more: object = {}): RegistrationReply => ({
  succeeded: false,
  errors: [error],
  ...more,
});

describe('SimplifiedFlow', () => {
  // Resolves to a reply without an access token, which the flow treats as a refused sign-in. A
  // test that needs a certain error sets it for one call.
  const authenticate = vi.fn().mockResolvedValue({});

  afterEach(() => void vi.useRealTimers());

  // Starts the flow under a chosen setting and country, as both decide which texts and which user
  // name it uses.
  function start({ isPhoneCode = false, country = opcoConfiguration.currentConfigurationName } = {}) {
    const { store, http } = startStore(
      provideEffects(),
      registrationCodeLimits,
      SimplifiedFlow,
      { provide: UserDataLoader, useValue: {} },
      { provide: SignInService, useValue: { authenticate, isTwoFactorOn: () => false } },
      { provide: OPCO_CONFIGURATION, useValue: { ...opcoConfiguration, currentConfigurationName: country } },
    );
    store.dispatch(
      settingsFetched({ ...settingsWith(), enablePhoneNumberSelfRegistrationAsReferralCode: isPhoneCode }),
    );
    TestBed.inject(TranslateService).setTranslation('en', texts);
    const flow = TestBed.inject(SimplifiedFlow);
    // The flow's method has already been called when its promise arrives here, so its request is
    // waiting. `expectOne` fails if there is none or more than one, which makes each use a check
    // that a request was really sent.
    const answer = async (done: Promise<void>, reply: RegistrationReply | null, status = 200) => {
      http.expectOne(() => true).flush(reply, { status, statusText: 'Reply' });
      await done;
    };
    const register = (reply: RegistrationReply | null, status?: number) =>
      answer(flow.register({ username: 'anna', referralCode: '+855123' }), reply, status);
    // The wait for the next code is read from the shared service, not from the flow.
    return { flow, answer, register, minutesLeft: TestBed.inject(LoginWithOtpService).minutesLeft };
  }

  // The columns are the error, the seconds to wait, and the text without and with phone referral
  // codes. Seconds are rounded up to minutes: 3700 / 60 is 61.7 and gives 62, while 3600 gives
  // exactly 60. An unknown error falls back to the general text.
  it.each([
    ['invalid_referral_code', {}, 'unknown referral code', 'unknown phone'],
    ['cannot_send_otp', {}, 'no code sent', 'no code sent'],
    ['unheard_of', {}, 'did not work', 'did not work'],
    ['register_customer_not_enough_time', 3700, 'wait 62', 'wait 62'],
    ['register_customer_not_enough_time', 3600, 'wait 60', 'wait 60'],
  ])('explains %s after %s seconds', async (error, remaining, text, textOfPhoneCode) => {
    for (const isPhoneCode of [false, true]) {
      // The loop starts the flow twice within one test, and a test bed in use cannot be configured
      // again without a reset.
      TestBed.resetTestingModule();
      const { flow, register } = start({ isPhoneCode });
      await register(refused(error, { remainingSecondsWaitingForNextRegistration: remaining }));
      expect([shownAlert()?.text, flow.step()]).toEqual([isPhoneCode ? textOfPhoneCode : text, 'sign-up']);
    }
  });

  it('words a refused change of the number in its own way, and a bad request in one', async () => {
    const { flow, answer, register } = start();
    await register(null, 400);
    expect(shownAlert()?.text).toBe('start anew');
    await register(sent());
    flow.goTo('phone');
    // The error comes keyed by field here, not as a list. `changePhone` passes no texts of its
    // own, so the simplified wording is expected instead of the one `register` would show.
    await answer(flow.changePhone('1'), {
      succeeded: false,
      errors: { phoneNumber: 'cannot_send_otp' },
    });
    expect([shownAlert()?.text, flow.step()]).toEqual(['no code for this number', 'phone']);
  });

  // The columns after the name are codes left, seconds of validity, checks left, alert, minutes to
  // wait and whether the code still counts. The third row has three checks left but ran out 40
  // seconds ago, so it needs a new code. In the last row no code is left either: no alert appears,
  // and the 600 seconds show as 10 minutes.
  it.each([
    ['with checks left', 2, 280, 2, 'wrong code, 2 left', 0, true],
    ['after the last check', 2, 280, 0, 'a new code is needed', 0, false],
    ['that is too old', 2, -40, 3, 'a new code is needed', 0, false],
    ['after the last check of the last code', 0, 280, 0, undefined, 10, false],
  ])('refuses a code %s', async (_, codesLeft, seconds, checksLeft, text, minutes, canTypeAgain) => {
    const { flow, answer, register, minutesLeft } = start();
    await register(sent(codesLeft, seconds));
    await answer(
      flow.verify('111111'),
      refused('InvalidToken', { totalVerificationAttemptsLeft: checksLeft }),
    );
    expect([shownAlert()?.text, minutesLeft()]).toEqual([text, minutes]);
    expect(flow.codeEnd() !== null).toBe(canTypeAgain);
  });

  it('counts down as long for a second code as for the first', async () => {
    // Only the date is frozen, so promises and timers go on as usual and the difference below is
    // exact.
    vi.useFakeTimers({ toFake: ['Date'] });
    const { flow, answer, register } = start();
    await register(sent(2, 280));
    await answer(flow.sendCode(), sent(1, 100));
    // The first reply's 280 seconds give a countdown of 300; the second reply says 100, yet the
    // flow reuses the first length.
    expect((flow.codeEnd() ?? 0) - Date.now()).toBe(300_000);
  });

  // The number `+855123` becomes `0123` for KH and stays whole for CZ. Without phone referral
  // codes the plain username counts.
  it.each([
    ['KH', true, '0123'],
    ['CZ', true, '+855123'],
    ['KH', false, 'anna'],
  ] as const)(
    'signs in as the server of %s knows the customer (%s)',
    async (country, isPhoneCode, userName) => {
      const { flow, answer, register } = start({ country, isPhoneCode });
      await register(sent());
      await answer(flow.verify('123456'), { succeeded: true });
      // `finish` goes on to sign in after its reply, so its promise is held and awaited last.
      const done = flow.finish('Fresh beer 7', true);
      await answer(Promise.resolve(), { succeeded: true });
      await done;
      expect(authenticate).toHaveBeenCalledWith(userName, 'Fresh beer 7', '/');
    },
  );

  // `InvalidToken` on setting the password may mean that it was set before, so the flow tries to
  // sign in. The first two errors say that this password does not count, and the flow begins anew;
  // the third leaves it at the password step.
  it.each([
    ['invalid_grant', 'sign-up', 'used already'],
    ['unknown_user', 'sign-up', 'used already'],
    ['access_denied', 'password', 'it is locked'],
  ])('signs in where a code has served, and after %s goes on at %s', async (error, step, text) => {
    const { flow, answer, register } = start();
    await register(sent());
    await answer(flow.verify('123456'), { succeeded: true });
    authenticate.mockResolvedValueOnce(new HttpErrorResponse({ status: 400, error: { error } }));
    await answer(flow.finish('Fresh beer 7', true), refused('InvalidToken'));
    expect([flow.step(), shownAlert()?.text]).toEqual([step, text]);
  });

  it('begins anew where the code has led to an account already', async () => {
    const { flow, answer, register } = start();
    await register(sent());
    await answer(flow.verify('123456'), refused('username_verified'));
    expect([flow.step(), shownAlert()?.text]).toEqual(['sign-up', 'used already']);
    // The same customer must cause a new request; if the old code still counted, `register` would
    // send none and `expectOne` would fail.
    await register(sent());
    expect(flow.step()).toBe('code');
  });

  // After `verify` the progress is in the session storage, so the null shows that the refusal
  // removed it.
  it('keeps nothing for the page that a refusal tells to open anew', async () => {
    const { flow, answer, register } = start();
    await register(sent());
    await answer(flow.verify('123456'), { succeeded: true });
    await answer(flow.finish('Fresh beer 7', true), refused('register_again'));
    expect(sessionStorage.getItem(StorageKey.registration)).toBeNull();
  });

  it('says who can help where the outlet has no phone', async () => {
    const { flow, register } = start({ isPhoneCode: true });
    // The empty phone number matters as much as the error: with a number in the reply the flow
    // would show an alert instead.
    await register(refused('invalid_referral_code-phoneNumAsRefCode', { phoneNumber: '' }));
    expect(flow.step()).toBe('phone-needed');
  });
});
