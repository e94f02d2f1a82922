/*
 * Checks which words the alert strip shows for refusal codes and HTTP answers, using the page's
 * real English texts. Most tests go through messageFor, which puts the support settings into the
 * store, hands a code to SignInMessages and reads the alert back without its tags. The answers of
 * the server go through explain instead.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { shownAlert } from '../../../testing/shown-alert';
import { RefusalFigures, SignInMessages } from './sign-in-messages';
import english from '../i18n/en-US.json';

/**
 * Both contacts are known and shown by default; a test switches off one at a time.
 */
const support = {
  displayContactSupportEmail: true,
  displayContactSupportPhone: true,
  contactSupportEmail: 'help@example.test',
  contactSupportPhone: '800 123',
};

describe('SignInMessages', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideStore({ settings: settingsReducer })],
    });
    const translateService = TestBed.inject(TranslateService);
    // The general text gets a wording of its own here, so a test can tell when a code had no text.
    translateService.setTranslation('en', {
      ...english,
      shared: { errors: { 'request-failed': 'That did not work.' } },
    });
  });

  function messageFor(
    code: unknown,
    refusal?: RefusalFigures,
    contacts: Partial<typeof support> = {},
  ): string | undefined {
    const settings = { ...initialSettingsState.data, support: { ...support, ...contacts } };
    // The settings must be in the store before the code is handled, since the message takes the
    // contacts from them at that moment.
    TestBed.inject(Store).dispatch(settingsFetched(settings));
    TestBed.inject(SignInMessages).handleErrorResponse(code, refusal);
    // Tags are stripped so that only the words are compared. Without an alert the result is
    // undefined.
    return shownAlert()?.text?.replace(/<[^>]+>/g, '');
  }

  it.each([
    [0, null, 'We cannot reach the server. Check your connection, then try again.'],
    [403, null, expect.stringContaining('You cannot sign in with this account right now.')],
    [429, {}, 'That was too often in a short time. Wait a few minutes, then try again.'],
    [503, '<html>', 'Something is wrong on our side. Try again in a moment.'],
    [400, { error: 'invalid_grant' }, 'Username or password is incorrect'],
  ])('tells an answer %s with %j apart from none', (status, error, text) => {
    // Puts the support settings into the store, which explain needs for its contacts. It also
    // leaves the text for a missing answer in the strip, so the rows with another text show that
    // it was replaced.
    messageFor('', {});
    TestBed.inject(SignInMessages).explain(new HttpErrorResponse({ status, error }));
    expect(shownAlert()?.text?.replace(/<[^>]+>/g, '')).toEqual(text);
  });

  // A lock of '01:30:00' is 5400 seconds and is worded as 90 min. A thrown SyntaxError is not a
  // code, so it reads like a missing answer. The last row makes sure that an unknown code from
  // outside is never shown itself.
  it.each<[unknown, RefusalFigures, string]>([
    ['invalid_grant', {}, 'Username or password is incorrect'],
    [
      'invalid_grant',
      { remainingLoginAttempts: 1, defaultLockOutTime: '01:30:00' },
      'Username or password is incorrect. You have 1 attempt left before your account is locked for 90 min.',
    ],
    [
      'Invalid_Token',
      { totalVerificationAttemptsLeft: 3 },
      expect.stringContaining('You have 3 attempts left before we temporarily restrict you from logging in.'),
    ],
    ['Missing store mapping', {}, expect.stringMatching(/log you in\. Kindly contact help@example\.test or/)],
    [undefined, {}, 'We cannot reach the server. Check your connection, then try again.'],
    [new SyntaxError('<html>'), {}, 'We cannot reach the server. Check your connection, then try again.'],
    ['<b>from_outside</b>', {}, 'That did not work.'],
  ])('words %s %j', (code, refusal, text) => {
    expect(messageFor(code, refusal)).toEqual(text);
  });

  // Up to a minute counts in seconds, anything longer in minutes rounded up: '00:05:01' is 301
  // seconds and gives 6. A day before the dot counts as 1440 minutes, and the bare number 300000
  // is read as milliseconds, which makes 5 minutes. Without an interval the text names no time.
  it.each([
    ['00:00:45', 'after 45 seconds.'],
    ['00:05:00', 'after 5 minutes.'],
    ['00:05:01', 'after 6 minutes.'],
    ['01:00:00', 'after 60 minutes.'],
    ['1.00:00:00', 'after 1440 minutes.'],
    ['300000', 'after 5 minutes.'],
    [undefined, 'You cannot sign in with this account right now.'],
  ])('says how long an account is locked: %s', (lockOutInterval, text) => {
    expect(messageFor('access_denied', { lockOutInterval })).toContain(text);
  });

  // The switches decide which contacts are named, even though both values are known in each row.
  it.each([
    [{}, 'Kindly contact help@example.test or call 800 123 if'],
    [{ displayContactSupportPhone: false }, 'Kindly contact help@example.test if'],
    [{ displayContactSupportEmail: false }, 'Kindly contact 800 123 if'],
  ])('names the contacts that the country shows: %j', (contacts, text) => {
    expect(messageFor('access_denied', {}, contacts)).toContain(text);
  });

  it('hands exhausted codes over to the dialog', () => {
    const toggleModal = vi.spyOn(TestBed.inject(ModalService), 'toggleModal');
    // The dialog replaces the alert, so no text may appear in the strip.
    expect(messageFor('verify_token_exceeded')).toBeUndefined();
    expect(toggleModal).toHaveBeenCalledWith(ModalId.otpTechnicalIssue, true);
  });
});
