/*
 * Tests two methods of UserService: the JSON that a phone change sends, and when a user is asked
 * to accept the terms of the rewards. The service and the auth reducer are the real ones. Only the
 * network, through HttpTestingController, and the features, as a plain object, are replaced, so a
 * test steers the service by a dispatched login and by that object.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import type { Contact, CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { FeaturesService } from '#app/core/features/features-service';
import { UserService } from './user-service';

/**
 * A feature that a test leaves out reads as undefined and so counts as off.
 */
const start = (features: object = {}) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideStore({ auth: authReducer }),
      { provide: FeaturesService, useValue: features },
    ],
  });
  return TestBed.inject(UserService);
};

it('changes a phone number in two steps, the first without a code', () => {
  const service = start();
  const http = TestBed.inject(HttpTestingController);
  // expectOne takes the request off the open ones, so the second call finds just its own, although
  // the first was never answered.
  const sent = (token?: string): string => {
    service.changePhone('+420777000111', token).subscribe();
    return http.expectOne('/storefrontapi/kav/account/phone').request.serializeBody() as string;
  };
  // JSON drops undefined fields, so a missing token does not appear at all.
  expect(sent()).toBe('{"newPhoneNumber":"+420777000111"}');
  expect(sent('123456')).toBe('{"newPhoneNumber":"+420777000111","token":"123456"}');
});

it.each<[string, boolean, Contact | undefined, boolean]>([
  ['who has not accepted them', true, { isRewardTermsAccepted: false }, true],
  ['but not twice', true, { isRewardTermsAccepted: true }, false],
  ['but nobody without a contact', true, undefined, false],
  ['but only where the server wants it', false, { isRewardTermsAccepted: false }, false],
])('asks a user to accept the terms of the rewards, %s', (_, isRequired, contact, expected) => {
  const service = start({ RequireRewardTermsAndConditionsToBeAccepted: isRequired });
  const user = { id: 'u-1', contact } as CurrentUser;
  TestBed.inject(Store).dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
  // The store answers while subscribing, so no waiting is needed; undefined would mean that no
  // answer came.
  let isAsked: boolean | undefined;
  service.showRewardsAcceptModal().subscribe((answer) => (isAsked = answer));
  expect(isAsked).toBe(expected);
});
