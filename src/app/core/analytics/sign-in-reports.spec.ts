/*
 * Checks what SignInReports passes on from the store's actions, the alerts and the router's
 * address. The analytics and testing services are replaced by mocks, while the store, the router
 * and the alert service are real enough to drive the reports. Each test calls start, which begins
 * following before it opens the page, and then dispatches actions or raises alerts.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { GrantType } from '#app/api/security/types';
import { authUserLoginSuccess, signInAccepted, signInFormSent } from '#app/core/auth-state/actions';
import { AlertService } from '#app/core/messages/alert-service';
import { startStore } from '../../../testing/store-test-bed';
import { AnalyticService } from './analytic-service';
import { OptimizelyService } from './optimizely-service';
import { SignInReports } from './sign-in-reports';

@Component({ template: '' })
class Page {}

const sendFormSubmitInfo = vi.fn();
const sendFormValidationsErrorInfo = vi.fn();
const reportSignIn = vi.fn();

async function start(page: string) {
  // The mocks are shared by the whole file, so calls left from an earlier test would spoil the
  // exact counts below.
  vi.clearAllMocks();
  const { store } = startStore(
    provideRouter([{ path: '**', component: Page }]),
    { provide: AnalyticService, useValue: { sendFormSubmitInfo, sendFormValidationsErrorInfo } },
    { provide: OptimizelyService, useValue: { reportSignIn } },
  );
  TestBed.inject(SignInReports).follow();
  await TestBed.inject(Router).navigateByUrl(page);
  return store;
}

it('reports each press on the sign-in page, and each error that the page shows', async () => {
  const store = await start('/account/sign-in?returnUrl=%2Forders');
  store.dispatch(signInFormSent());
  expect(sendFormSubmitInfo).toHaveBeenCalledExactlyOnceWith(expect.anything(), 'login');
  const alerts = TestBed.inject(AlertService);
  alerts.success('Saved');
  alerts.error('Wrong password');
  alerts.reset();
  // Three alert calls make one report: the success is not an error, and the reset brings no error
  // text either.
  expect(sendFormValidationsErrorInfo.mock.calls).toEqual([['Wrong password', 'login page']]);
  await TestBed.inject(Router).navigateByUrl('/orders');
  alerts.error('No such order');
  // Still the one call from before, because the address no longer begins with the sign-in page
  // when this error comes.
  expect(sendFormValidationsErrorInfo).toHaveBeenCalledOnce();
});

it.each<[string, GrantType, number]>([
  ['/account/sign-in', 'password', 1],
  ['/account/sign-in', 'sms_token', 0],
  ['/create-account', 'password', 0],
])('tells the test of variants who has signed in: on %s by %s', async (page, grant, times) => {
  const store = await start(page);
  const user = { id: 'u' };
  const load = () => store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' } as never));
  // This load comes before any acceptance and must go unreported. Of the two after it only the
  // first counts, since the wait for a user ends with the first one.
  load();
  store.dispatch(signInAccepted(grant));
  load();
  load();
  expect(reportSignIn.mock.calls).toEqual(Array.from({ length: times }, () => [user]));
});
