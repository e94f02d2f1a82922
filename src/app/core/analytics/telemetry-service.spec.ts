/*
 * Follows TelemetryService through a refused sign-in, one that ends on the home page and one that
 * a link leads elsewhere. The insights service is replaced by functions that write each call as a
 * line of text into one shared list, so the order of calls is checked along with their names.
 * Every check empties that list, so each step sees only what happened since the last.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import {
  authUserLoadedPage,
  authUserLoginSuccess,
  signInAccepted,
  signInBegun,
  signInRefused,
} from '#app/core/auth-state/actions';
import { startStore } from '../../../testing/store-test-bed';
import { AppInsightsService } from './app-insights-service';
import { TelemetryService } from './telemetry-service';

@Component({ template: '' })
class Page {}

it('counts a refused sign-in, and times the next from the press on until the home page has loaded', async () => {
  const calls: string[] = [];
  const note =
    (call: string) =>
    (...names: string[]) =>
      calls.push([call, ...names].join(' '));
  const { store } = startStore(provideRouter([{ path: '**', component: Page }]), {
    provide: AppInsightsService,
    useValue: {
      startTrackingPage: note('start'),
      endTrackingPage: note('end'),
      startTrackingEvent: note('start'),
      endTrackingEvent: note('end'),
      trackEvent: note('count'),
    },
  });
  const router = TestBed.inject(Router);
  // Removes all the entries and returns them, so reading the list also resets it.
  const newCalls = () => calls.splice(0);
  const load = () => store.dispatch(authUserLoginSuccess({ user: { id: 'u' }, homePageUrl: '/' } as never));
  TestBed.inject(TelemetryService).followSignIns();
  // A user loaded without an accepted sign-in, such as this one, must start no timer.
  load();
  expect(newCalls()).toEqual([]);

  await router.navigateByUrl('/account/sign-in');
  store.dispatch(signInBegun());
  expect(newCalls()).toEqual(['start LoginEventResponseTime', 'start LoginFullResponseTime']);
  store.dispatch(signInRefused());
  expect(newCalls()).toEqual(['count LoginFailedAttempt']);

  const signIn = async (page: string) => {
    store.dispatch(signInAccepted('password'));
    expect(newCalls()).toEqual(['end LoginEventResponseTime']);
    const opened = router.navigateByUrl(page);
    load();
    await opened;
    // The page being left may still report itself loaded. It is passed over because it equals the
    // address at which the sign-in was accepted.
    store.dispatch(authUserLoadedPage('/account/sign-in'));
    expect(newCalls()).toEqual(['start HomePageLoadingTime']);
    store.dispatch(authUserLoadedPage(page));
    // After "/orders" this must change nothing: the wait ended with the first page other than the
    // sign-in page, so a later visit home is not timed.
    store.dispatch(authUserLoadedPage('/home'));
  };
  await signIn('/home');
  // The page is "/" and not "/home", because the service rewrites the address to the form in which
  // the user's record holds it.
  expect(newCalls()).toEqual(['end / HomePageLoadingTime', 'end LoginFullResponseTime']);
  // A link leads him elsewhere, and he goes home when he likes.
  await router.navigateByUrl('/account/sign-in');
  await signIn('/orders');
  expect(newCalls()).toEqual([]);
});
