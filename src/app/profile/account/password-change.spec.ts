/*
 * Checks how the server's replies steer a password change, and when a stored password is
 * forgotten. Requests go to a fake backend: a test starts a call, answers it by the end of its
 * path, and only then awaits the result. Awaiting first would hang, as nothing else replies.
 */
import { TestBed } from '@angular/core/testing';
import { type AccountReply, type CurrentUser, UserType } from '#app/api/security/types';
import { UserService } from '#app/auth/index';
import { StorageKey } from '#app/core/config/storage-key';
import { IdentityChoice } from '#app/registration/index';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { PasswordChange } from './password-change';

/**
 * Has a phone but no email, which is enough of a contact to reach the proved state.
 */
const ann: CurrentUser = { id: 'u', userName: 'ann', userType: UserType.Customer, phones: ['+420777123456'] };
const refused = (...errors: string[]): AccountReply => ({ succeeded: false, errors, errorCodes: [] });

function start() {
  const { http } = startStore(IdentityChoice, PasswordChange);
  const change = TestBed.inject(PasswordChange);
  change.form.setValue({ currentPassword: 'old' });
  // `expectOne` throws unless exactly one open request matches, so the request must be out before
  // this is called.
  const answer = (path: string, reply: object) =>
    http.expectOne(({ url }) => url.endsWith(path)).flush(reply);
  return { change, answer, http };
}

// Each row names the one flag of four that must be set. A complaint about the new password proves
// the old one right, and the last row shows that this is not enough without a phone or email.
it.each([
  [refused('Passwords must be at least 8 characters.'), ann, 'proved'],
  [refused('Incorrect password.'), ann, 'wrong'],
  [refused(' incorrect Password '), ann, 'wrong'],
  [{ ...refused('Heslo nesouhlasí.'), errorCodes: ['PasswordMismatch'] }, ann, 'wrong'],
  // Nobody knows whether the old password was right.
  [refused(), ann, 'told'],
  [{ ...refused(), succeeded: true }, ann, 'proved'],
  [refused('Too short'), { ...ann, phones: [] }, 'no contact'],
])('after %j the old password of %j is %s', async (reply, user, state) => {
  const { change, answer } = start();
  const done = change.checkPassword(user);
  answer('account/password', reply);
  await done;
  expect({
    proved: change.isProved(),
    wrong: change.form.invalid,
    told: shownAlert() !== null,
    'no contact': change.hasNoContact(),
  }).toEqual({ proved: false, wrong: false, told: false, 'no contact': false, [state]: true });
});

it('sends no code after a password that has become wrong, and says why the server sends none', async () => {
  const { change, answer, http } = start();
  let done = change.checkPassword(ann, 'sms');
  answer('account/password', refused('Incorrect password.'));
  await done;
  // No request may be left open, which shows that the wrong password stopped the flow before a
  // code was asked for.
  http.verify();

  // Setting a value runs the validators again and so clears the error set by hand. Otherwise the
  // field would stay invalid and the second check would return before sending anything.
  change.form.setValue({ currentPassword: 'older' });
  done = change.checkPassword(ann, 'sms');
  answer('account/password', refused('Too short'));
  // The code is requested only after the first reply has passed through several promises, so this
  // tries again until that request exists.
  await vi.waitFor(() => answer('security/forgot-password', refused('The gateway sleeps')));
  await done;
  expect([shownAlert()?.text, change.sentCode()]).toEqual(['The gateway sleeps', null]);
});

// The stored password survives only a reply that turns down the new one, since the old one then
// still holds.
it.each([
  [{ ...refused(), succeeded: true }, null],
  [refused('Passwords must be at least 8 characters.'), 'old'],
  // The first answer was lost, and this is the one to a second request.
  [refused('Invalid token.'), null],
])('after the answer %j to a new password, the sign-in form offers %j', (reply, offered) => {
  const { answer } = start();
  localStorage.setItem(StorageKey.password, 'old');
  TestBed.inject(UserService).resetPassword({ userId: 'u', newPassword: 'new', token: 't' }).subscribe();
  answer('security/reset-password', reply);
  expect(localStorage.getItem(StorageKey.password)).toBe(offered);
  // Storage outlasts a test, and the second row leaves its value there.
  localStorage.removeItem(StorageKey.password);
});
