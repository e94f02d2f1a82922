/*
 * Checks that RecoveryCode uses the held contacts only for the user they belong to. The store
 * holds those of anna, then a code is requested again: for anna the request carries her number,
 * for boris it first asks for his contacts through retrieveUserInfo.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { UserService } from '#app/auth/index';
import { startStore } from '../../../testing/store-test-bed';
import { RecoveryCode } from './recovery-code';

it.each([
  ['anna', { phoneNumber: '+420777000111' }],
  ['boris', { retrieveUserInfo: true }],
])('sends the code for %s to nobody else, whoever has asked for one before', (userName, expected) => {
  startStore();
  const contacts = { userName: 'anna', phoneNumber: '+420777000111' };
  TestBed.inject(UserService).setForgotPasswordUserData(contacts);
  const sent = { userName, channel: 'sms', isFresh: true } as const;
  const code = TestBed.runInInjectionContext(() => new RecoveryCode(sent, () => undefined));
  // Not awaited, because the test never answers the request.
  void code.resend();
  const { request } = TestBed.inject(HttpTestingController).expectOne(({ method }) => method === 'POST');
  expect(request.body).toMatchObject({ userName, ...expected });
});
