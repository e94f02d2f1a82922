/*
 * Checks the wait for new codes on fake timers: how it is rounded and counted down, how it
 * outlives the service, and how two sets of storage keys keep apart. The helper start() builds a
 * new service but leaves localStorage alone, which plays the part of a reload. Fake timers have to
 * be on before that, as helper and service both read the clock.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { CODE_LIMIT_KEYS } from './limit-keys';
import { LoginWithOtpService } from './login-with-otp-service';

const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();
const stored = () => localStorage.getItem('LoginCountDownDuration');

describe('LoginWithOtpService', () => {
  let service: LoginWithOtpService;

  function start(): void {
    TestBed.resetTestingModule().configureTestingModule({ providers: [provideStore(), provideEffects()] });
    service = TestBed.inject(LoginWithOtpService);
  }

  beforeEach(() => {
    vi.useFakeTimers();
    start();
  });
  afterEach(() => vi.useRealTimers());

  it('counts whole minutes down to the end of the wait', () => {
    service.startOTPGenerationBlockCountDown(inSeconds(180));
    const seen = [stored()];
    for (let minute = 0; minute < 4; minute++) {
      vi.advanceTimersByTime(60_000);
      seen.push(stored());
    }
    // The 3 is stored at once, before any tick. The third minute brings 0, which removes the key
    // and ends the count-down, so the fourth changes nothing.
    expect(seen).toEqual(['3', '2', '1', null, null]);
    expect(service.minutesLeft()).toBe(0);
  });

  // 140 seconds are 2.33 minutes and round to 2, 160 are 2.67 and round to 3. A time in the past
  // is raised to 0.
  it.each([
    [140, 2],
    [160, 3],
    [-7200, 0],
    [NaN, 0],
  ])('takes %s seconds for %s minutes', (seconds, minutes) => {
    service.startOTPGenerationBlockCountDown(Number.isNaN(seconds) ? '' : inSeconds(seconds));
    expect(service.minutesLeft()).toBe(minutes);
  });

  it('goes on after a reload, until a code is sent or the user changes', () => {
    service.startOTPGenerationBlockCountDown(inSeconds(600));
    vi.advanceTimersByTime(120_000);
    start();
    // The end of the wait is stored, not just the count: of 10 minutes 2 have passed, so the new
    // service starts at 8.
    expect(service.minutesLeft()).toBe(8);
    service.save({ validity: inSeconds(300), attemptsLeft: 2, nextAttempt: inSeconds(0) });
    expect([service.minutesLeft(), stored()]).toEqual([0, null]);

    service.startOTPGenerationBlockCountDown(inSeconds(600));
    TestBed.inject(Store).dispatch(authUserLogout());
    // Signing out removes the limits as well as the count-down, hence the check that nothing at
    // all is stored.
    expect([service.minutesLeft(), localStorage.length]).toEqual([0, 0]);
  });

  it('serves another flow under its keys, beside the sign-in', () => {
    const keys = { validity: 'a', attemptsLeft: 'b', nextAttempt: 'c', countDown: 'd' };
    const injector = Injector.create({
      parent: TestBed.inject(Injector),
      providers: [LoginWithOtpService, { provide: CODE_LIMIT_KEYS, useValue: keys }],
    });
    injector.get(LoginWithOtpService).startOTPGenerationBlockCountDown(inSeconds(120));
    expect([service.minutesLeft(), stored(), localStorage.getItem('d')]).toEqual([0, null, '2']);
  });
});
