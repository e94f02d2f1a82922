import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { authUserLoadedPage, authUserLoginSuccess } from '#app/core/auth-state/actions';
import { startStore } from '../../../testing/store-test-bed';
import { AppInsightsService } from './app-insights-service';
import { TelemetryService } from './telemetry-service';

@Component({ template: '' })
class Page {}

it('times each sign-in until the home page has loaded, and no start of a signed-in user', async () => {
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
    },
  });
  const router = TestBed.inject(Router);
  const signIn = () => store.dispatch(authUserLoginSuccess({ user: { id: 'u' }, homePageUrl: '/' } as never));
  TestBed.inject(TelemetryService).followSignIns();
  signIn();
  expect(calls).toEqual([]);

  await router.navigateByUrl('/account/sign-in');
  signIn();
  await router.navigateByUrl('/home');
  store.dispatch(authUserLoadedPage('/account/sign-in'));
  store.dispatch(authUserLoadedPage('/home'));
  store.dispatch(authUserLoadedPage('/home'));
  expect(calls).toEqual([
    'start LoginFullResponseTime',
    'start HomePageLoadingTime',
    'end / HomePageLoadingTime',
    'end LoginFullResponseTime',
  ]);
});
