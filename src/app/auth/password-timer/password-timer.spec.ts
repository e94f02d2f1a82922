/*
 * Checks the waits for one-time codes on a fake clock that stands still until a test moves it.
 * Most tests start a wait or write its limits to the storage, let time pass or return to the tab,
 * and then compare the minutes, the address and the stored keys. Moving timers and moving the
 * clock alone are kept apart here, because the service reckons by the clock and uses its timer
 * just to look at it again.
 */
import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { settingsReducer } from '#app/core/settings/reducer';
import { activationLimits, recoveryLimits } from './limit-keys';
import { type CodeProcedure, PasswordTimerService } from './password-timer-service';

@Component({ template: '' })
class Page {}

const now = new Date('2027-02-01T06:00:00Z').getTime();
/**
 * Negative seconds give a moment in the past.
 */
const at = (seconds: number) => new Date(now + seconds * 1000).toISOString();

describe('PasswordTimerService', () => {
  const codeEntry = '/account/forgot-password/otp-verification';
  const recovery: CodeProcedure = { limits: recoveryLimits, startPage: () => '/account/forgot-password' };
  let service: PasswordTimerService;
  let minutes: number;

  // The async variant also lets promises settle between timers, so a navigation begun by the end
  // of a wait is finished when this returns.
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  const open = (url: string) => TestBed.inject(Router).navigateByUrl(url);
  const page = () => TestBed.inject(Router).url;
  // Writes the limits past the service, as another tab or an earlier visit would have left them.
  const keepLimits = (nextPossibleGenerationAttempt: string) =>
    Object.assign(localStorage, {
      nextPossibleGenerationAttempt,
      OTPGenerationAttemptLeft: '0',
      resendButton: 'false',
    });
  // The document counts as visible here, so the event makes the service check its wait. Passing no
  // time still lets a navigation finish.
  const returnToTab = () => {
    document.dispatchEvent(new Event('visibilitychange'));
    return pass(0);
  };

  beforeEach(async () => {
    // The clock must be faked before the service starts an interval or reads the time.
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
    service.open(recovery);
  });
  afterEach(() => vi.useRealTimers());

  it('counts whole minutes down, then lets the user ask for a new code', async () => {
    localStorage.setItem('OTPGenerationAttemptLeft', '0');
    service.blockingCustomer(at(90));
    // The distance is 89 seconds after the first second is taken off, which rounds up to 2
    // minutes. At 61 seconds 1 minute is left, at 120 a sixtieth of one, still shown as 1, and at
    // 121 the wait ends.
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
    // This moves the clock without firing the interval. The wait began with 10 minutes; the single
    // tick that follows sees 420 seconds gone and must show 3, not 10.
    vi.setSystemTime(now + 420_000);
    await pass(1);
    expect(minutes).toBe(3);
  });

  it.each([
    ['a moment that has passed', at(-7200)],
    ['a moment that cannot be read', ''],
  ])('makes nobody wait for %s', async (_, moment) => {
    // Neither moment gives a positive distance, so the wait starts at 0 minutes and the first tick
    // ends it.
    service.blockingCustomer(moment);
    await pass(1);
    expect(minutes).toBe(0);
    expect(page()).toBe('/account/forgot-password');
  });

  it('leaves people within the profile where they are', async () => {
    service.open({ limits: recoveryLimits });
    service.blockingCustomer(at(30));
    // A wait of 30 seconds is rounded up to one minute, and the extra second at the start makes
    // 61.
    await pass(61);
    expect([minutes, page()]).toEqual([0, codeEntry]);
  });

  it.each([
    ['the page that was left', undefined],
    ['the activation of an account', { limits: activationLimits, startPage: () => '/account/sign-in' }],
  ])('an old wait for another password throws nobody out of what follows %s', async (_, next) => {
    // The limits of the old wait remain in the storage. They must not count once its procedure is
    // closed or another one with different keys is open.
    service.blockingCustomer(at(30));
    service.close(recovery);
    if (next) service.open(next);
    await pass(61);
    await returnToTab();
    expect([minutes, page()]).toEqual([0, codeEntry]);
  });

  it('notices on the return to the tab that a wait is over, but once only', async () => {
    keepLimits(at(120));
    service.blockingCustomer(at(120));
    vi.setSystemTime(now + 121_000);
    await returnToTab();
    expect([minutes, page()]).toEqual([0, '/account/forgot-password']);
    // The first return has set the button to "true", so the second finds no wait and leads nobody
    // away.
    await open(codeEntry);
    await returnToTab();
    expect(page()).toBe(codeEntry);
  });

  it.each([
    [recoveryLimits, 'resendButton'],
    [activationLimits, 'activationResendButton'],
  ])('goes on waiting after a reload and after the return, by the keys of %j', async (limits, key) => {
    service.open({ limits });
    service.blockingCustomer(at(150));
    // Another procedure is open by now, so this must change nothing: procedures are compared by
    // identity, and a page that closes late can't end the wait of its successor.
    service.close(recovery);
    service.open({ limits });
    expect([minutes, localStorage.getItem(key)]).toEqual([3, 'false']);
    vi.setSystemTime(now + 60_000);
    // Of the 150 seconds 90 are left, less the first one: 89 seconds, shown as 2 minutes.
    await returnToTab();
    expect(minutes).toBe(2);
  });

  it('forgets a wait that was over before the page opened', () => {
    keepLimits(at(-1));
    service.open(recovery);
    expect([minutes, { ...localStorage }]).toEqual([0, { OTPGenerationAttemptLeft: '0' }]);
  });

  it('lets somebody type the last code who has read it in another app', async () => {
    // The button has no entry, so there is no wait, although a next moment is kept and no attempts
    // are left.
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
    // The moment at(1) must come last, because its expiry is the one checked below. A code is too
    // old from the very millisecond of its expiry.
    expect([at(-1), at(1)].map(isExpired)).toEqual([true, false]);
    vi.setSystemTime(now + 1000);
    expect(service.getOtpExpirationNotification()).toBe(true);
  });

  it('hides most of a contact', () => {
    // A single character before the @ leaves the address unmasked; text without an @ is masked as
    // one part.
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
