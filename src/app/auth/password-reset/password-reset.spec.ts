/*
 * Drives the request for a new password against a fake backend and checks where the reply leads:
 * on to another page, or to an alert with the user left where he is. A shared helper starts the
 * request under one set of features and hands it back unanswered. The test then flushes a reply or
 * an error, waits for the service to finish, and looks at the router, the storage, the user data
 * or the alert.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { OtpGenerationResponse } from '#app/api/security/types';
import { authReducer } from '#app/core/auth-state/reducer';
import { FeaturesService } from '#app/core/features/features-service';
import { settingsReducer } from '#app/core/settings/reducer';
import { shownAlert } from '../../../testing/shown-alert';
import { UserService } from '../user/user-service';
import { PasswordResetService } from './password-reset-service';

@Component({ template: '' })
class Page {}

/**
 * These objects are passed on by reference. The first test tells by identity whether it was given
 * the one with both ways open, so a copy of that one would make it expect the wrong body.
 */
const sms = { SmsResetPassword: true, EmailResetPassword: false };
const email = { SmsResetPassword: false, EmailResetPassword: true };
const both = { SmsResetPassword: true, EmailResetPassword: true };
const none = { SmsResetPassword: false, EmailResetPassword: false };

const contacts = { phoneNumber: '+420777123456', emailId: 'ann@bar.example' };
const sent: OtpGenerationResponse = {
  succeeded: true,
  statusMessage: 'OTP_Generated_Successfully',
  totalGenerationAttemptsLeft: 2,
  ...contacts,
};
const refused = (errors: string[], errorCodes: string[] = []) => ({ succeeded: false, errors, errorCodes });

describe('PasswordResetService', () => {
  // Call it once per test, since TestBed takes no new providers after the first inject. The
  // promise comes back pending: it can't settle until the test has answered the call.
  const request = (features: typeof sms) => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        { provide: FeaturesService, useValue: features },
      ],
    });
    const done = TestBed.inject(PasswordResetService).sendResetPassword('ann ', 'password-reset');
    const call = TestBed.inject(HttpTestingController).expectOne(
      '/storefrontapi/kav/security/forgot-password',
    );
    return { call, done };
  };

  // Features and reply decide the page together. With both ways open, one unmapped contact still
  // leads to verify-identity, while two unmapped ones and no contact in the reply lead to
  // missing-contact. The third reply has no totalGenerationAttemptsLeft, and the router leaves
  // undefined query values out of the address.
  it.each<[string, typeof sms, OtpGenerationResponse]>([
    ['otp-verification?userName=ann&OTPGenerationAttemptsLeft=2&pageName=password-reset', sms, sent],
    ['otp-verification?userName=ann&OTPGenerationAttemptsLeft=2&pageName=password-reset', email, sent],
    ['verify-identity?userName=ann&pageName=password-reset', both, { succeeded: true, ...contacts }],
    [
      'verify-identity?userName=ann&OTPGenerationAttemptsLeft=2&pageName=password-reset',
      both,
      { ...sent, errorCodes: ['EMAIL_NOT_MAPPED'] },
    ],
    ['we-are-sorry', none, sent],
    ['missing-contact', sms, refused([], ['PHONE_NUMBER_NOT_MAPPED'])],
    ['missing-contact', email, refused([], ['EMAIL_NOT_MAPPED'])],
    ['missing-contact', both, refused([], ['EMAIL_NOT_MAPPED', 'PHONE_NUMBER_NOT_MAPPED'])],
  ])('leads to %s', async (page, features, reply) => {
    const { call, done } = request(features);
    expect(call.request.body).toEqual({ userName: 'ann', retrieveUserInfo: features === both });
    call.flush(reply);
    await done;
    // The promise may settle before the router has arrived, so the address is polled.
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(`/account/forgot-password/${page}`));
  });

  it('opens the code entry blocked after too many codes', async () => {
    const { call, done } = request(sms);
    const nextPossibleGenerationAttempt = '2027-02-01T06:05:00Z';
    call.flush({ ...refused(['Invalid_Generation_OTP_Attempt']), nextPossibleGenerationAttempt });
    await done;
    // The whole storage is compared, so an entry left over from elsewhere would fail this too.
    expect({ ...localStorage }).toEqual({ resendButton: 'false', nextPossibleGenerationAttempt });
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toContain('/otp-verification'));
  });

  it('lets the next page name the contacts without showing them', async () => {
    const { call, done } = request(sms);
    call.flush(sent);
    await done;
    // The full contacts stay beside the masked ones. Of the 13 characters of the phone number the
    // last two remain behind 11 stars; in the address the first two on either side of the @
    // remain.
    expect(await firstValueFrom(TestBed.inject(UserService).getForgotPasswordUserData())).toEqual({
      userName: 'ann',
      ...contacts,
      securePhone: '***********56',
      secureEmail: 'an*@ba*********',
    });
  });

  // The first error is looked up before the first error code. An error without a text of its own
  // is shown as it came, whereas an unknown code, or no reason at all, gives the general message.
  it.each([
    [refused(['cannot_send_otp']), { key: 'account.self-registration.errors.cannot_send_otp' }],
    [
      refused(['resend_token_not_enough_time']),
      { key: 'account.login.errors-messages.resend_token_not_enough_time' },
    ],
    [refused([], ['UserNameIsNotRegistered']), { key: 'account.forgot-password.username-not-registerd' }],
    [refused(['Ask Ann']), { text: 'Ask Ann' }],
    [refused([], ['Unheard_Of']), { key: 'shared.errors.request-failed' }],
    [refused([]), { key: 'shared.errors.request-failed' }],
  ])('tells the refusal %j and stays', async (reply, message) => {
    const { call, done } = request(sms);
    call.flush(reply);
    await done;
    expect(shownAlert()).toMatchObject({ type: 'error', ...message });
    // A navigation just begun would not show in the address yet, so the router is asked whether
    // one is under way.
    expect(TestBed.inject(Router).currentNavigation()).toBeNull();
  });

  it('says when there was no answer', async () => {
    const { call, done } = request(sms);
    call.error(new ProgressEvent('error'));
    // A broken connection must not reject the promise, or the test would end here before it sees
    // the alert.
    await done;
    expect(shownAlert()).toMatchObject({ key: 'account.login.errors-messages.undefined' });
  });
});
