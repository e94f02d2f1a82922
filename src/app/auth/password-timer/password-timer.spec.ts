import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { settingsReducer } from '#app/core/settings/reducer';
import { UserService } from '../user/user-service';
import { PasswordTimerService } from './password-timer-service';

@Component({ template: '' })
class Page {}

const now = new Date('2027-02-01T06:00:00Z').getTime();
const at = (seconds: number) => new Date(now + seconds * 1000).toISOString();

describe('PasswordTimerService', () => {
  const codeEntry = '/account/forgot-password/otp-verification';
  let service: PasswordTimerService;
  let minutes: number;

  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  const open = (url: string) => TestBed.inject(Router).navigateByUrl(url);
  const page = () => TestBed.inject(Router).url;
  const keepLimits = (nextPossibleGenerationAttempt: string) =>
    Object.assign(localStorage, {
      nextPossibleGenerationAttempt,
      OTPGenerationAttemptLeft: '0',
      resendButton: 'false',
    });
  const returnToTab = () => {
    document.dispatchEvent(new Event('visibilitychange'));
    return pass(0);
  };

  beforeEach(async () => {
    vi.useFakeTimers({ now });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ auth: authReducer, settings: settingsReducer }),
      ],
    });
    service = TestBed.inject(PasswordTimerService);
    service.getTimerValue().subscribe((value) => (minutes = value));
    await open(codeEntry);
  });
  afterEach(() => vi.useRealTimers());

  it('counts whole minutes down, then lets the user ask for a new code', async () => {
    keepLimits(at(90));
    service.callFromPage = 'forgot-password';
    service.blockingCustomer(at(90));
    const shown = [];
    for (const seconds of [1, 60, 59]) {
      await pass(seconds);
      shown.push(minutes);
    }
    expect(shown).toEqual([2, 1, 1]);
    expect(page()).toBe(codeEntry);
    await pass(1);
    expect(minutes).toBe(0);
    expect(page()).toBe('/account/forgot-password');
    expect({ ...localStorage }).toEqual({ OTPGenerationAttemptLeft: '0', resendButton: 'true' });
  });

  it('goes by the clock when the browser has let the timer sleep', async () => {
    service.blockingCustomer(at(600));
    vi.setSystemTime(now + 420_000);
    await pass(1);
    expect(minutes).toBe(3);
  });

  it.each([
    ['a moment that has passed', at(-7200)],
    ['a moment that cannot be read', ''],
  ])('makes nobody wait for %s', async (_, moment) => {
    service.blockingCustomer(moment);
    await pass(1);
    expect(minutes).toBe(0);
    expect(page()).toBe('/account/sign-in');
  });

  it.each([
    ['a signed-in user', '/checkout', '{"access_token":"at-1"}', undefined],
    ['whoever types a new password', '/account/reset-password?isSms=true', '', undefined],
    ['whoever registers', '/create-account', '', undefined],
    ['whoever waits there', '/account/verify', '', 'verify_self_reg_page'],
  ])('leaves %s where he is', async (_, url, token, callFromPage) => {
    if (token) localStorage.setItem('bearer_token', token);
    service.callFromPage = callFromPage;
    await open(url);
    service.blockingCustomer(at(30));
    await pass(61);
    keepLimits(at(-30));
    await returnToTab();
    expect(page()).toBe(url);
    expect(localStorage.getItem('nextPossibleGenerationAttempt')).toBeNull();
  });

  it('notices on the return to the tab that a wait is over, but once only', async () => {
    keepLimits(at(120));
    service.blockingCustomer(at(120));
    vi.setSystemTime(now + 121_000);
    await returnToTab();
    expect([minutes, page()]).toEqual([0, '/account/sign-in']);
    await open('/account/forgot-password');
    await returnToTab();
    expect(page()).toBe('/account/forgot-password');
  });

  it('goes on waiting after the return, also for the activation of an account', async () => {
    TestBed.inject(UserService).setAccountActivationTimerData(true);
    keepLimits(at(-30));
    Object.assign(localStorage, {
      activationNextPossibleGenerationAttempt: at(150),
      activationOTPGenerationAttemptLeft: '0',
      activationResendButton: 'false',
    });
    await returnToTab();
    expect([minutes, page()]).toEqual([3, codeEntry]);
  });

  it('lets somebody type the last code who has read it in another app', async () => {
    Object.assign(localStorage, { nextPossibleGenerationAttempt: at(120), OTPGenerationAttemptLeft: '0' });
    await returnToTab();
    expect(minutes).toBe(0);
  });

  it('ends with the session', async () => {
    service.blockingCustomer(at(30));
    TestBed.inject(Store).dispatch(authUserLogout());
    expect(minutes).toBe(0);
    await pass(120);
    expect(page()).toBe(codeEntry);
  });

  it('knows when a code is too old', () => {
    const isExpired = (validity: string) => {
      service.calculateOtpExpiry(validity);
      return service.getOtpExpirationNotification();
    };
    expect([at(-1), at(1)].map(isExpired)).toEqual([true, false]);
    vi.setSystemTime(now + 1000);
    expect(service.getOtpExpirationNotification()).toBe(true);
  });

  it('hides most of a contact', () => {
    const addresses = ['lagerman@brew.exampl', 'ab@c.example', 'a@brew.example', 'lager', ''];
    expect(addresses.map((address) => service.partiallyHideEmail(address))).toEqual([
      'la******@br*********',
      'ab@c.*******',
      'a@brew.example',
      'la***',
      undefined,
    ]);
    expect(['420777123456', '56', undefined].map((phone) => service.partiallyHidePhone(phone))).toEqual([
      '**********56',
      '56',
      undefined,
    ]);
  });
});
