/*
 * Tests how Activation treats what the address brings: whether it asks the server first, what it
 * sends and what it makes of the reply. Each test starts with open(), which sets up the providers
 * and creates the service. The server is played by HttpTestingController, so a reply comes only
 * when a test flushes it.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { TokenLink } from '#app/auth/index';
import { authReducer } from '#app/core/auth-state/reducer';
import { FeaturesService } from '#app/core/features/features-service';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsReducer } from '#app/core/settings/reducer';
import { shownAlert } from '../../../testing/shown-alert';
import { Activation } from './activation';

/**
 * Stands behind every path, so that navigations find a route.
 */
@Component({ template: '' })
class Page {}

const checkPath = '/storefrontapi/kav/security/validate-activation-token';
/**
 * The expiry makes this a link. Activation only looks whether there is one and leaves the date to
 * the server.
 */
const link = { userId: 'u1', token: 't1', expirationDate: '2099-01-01' };

describe('Activation', () => {
  // The given features replace the whole service, so a flag that is left out reads as undefined
  // and counts as off.
  function open(query: object, features: object = { SmsActivateAccount: false }) {
    TestBed.configureTestingModule({
      providers: [
        Activation,
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        { provide: FeaturesService, useValue: features },
        { provide: UserDataLoader, useValue: {} },
      ],
    });
    // Must come before Activation is injected, because its field initializers read the query at
    // once.
    TestBed.inject(TokenLink).take(`/account/activate?${new URLSearchParams(Object.entries(query))}`);
    const activation = TestBed.inject(Activation);
    const http = TestBed.inject(HttpTestingController);
    // A function, since match() also removes what it finds: a second call gives only requests made
    // after the first.
    return { activation, http, checks: () => http.match(checkPath) };
  }

  // The first row is a link despite SmsActivateAccount, because it has an expiry. In the third,
  // 'TRUE' is not exactly 'true', so the request goes out as an ordinary link with both flags
  // false.
  it.each([
    ['the link of a message', link, { SmsActivateAccount: true }, false],
    ['a fast link', { ...link, fastOnboardingRequest: 'true', username: 'ann' }, {}, true],
    ['a fast link in another spelling', { ...link, fastOnboardingRequest: 'TRUE' }, {}, false],
  ])('has %s checked first', (_, query, features, isSms) => {
    const { activation, checks } = open(query, features);
    expect(activation.isOpen()).toBe(false);
    // One expected value serves both flags, because for a link isSms follows from
    // fastOnboardingRequest.
    expect(checks().map(({ request }) => request.body as object)).toEqual([
      { ...link, userName: 'username' in query ? 'ann' : null, isSms, fastOnboardingRequest: isSms },
    ]);
  });

  // No expiry and SmsActivateAccount on means a code, so the form is open from the start and the
  // constructor sends nothing.
  it('trusts a code that was checked on the page before', () => {
    const { activation, checks } = open({ userId: 'u1', token: 't1' }, { SmsActivateAccount: true });
    expect([activation.isOpen(), checks()]).toEqual([true, []]);
  });

  // The first reply fits all three problems, and expired wins because it is asked first. The
  // second shows that an outdated link still opens the form, as that depends on succeeded alone.
  it.each([
    [{ succeeded: false, isOutdated: true, isExpired: true, errors: ['Invalid token'] }, 'is-expired', false],
    [{ succeeded: true, isOutdated: true }, 'is-outdated', true],
    [{ succeeded: false, errors: ['Token is required'] }, 'is-invalid-token', false],
  ])('says what is wrong with a link: %j', async (reply, problem, isOpen) => {
    const { activation, checks } = open(link);
    checks()[0]?.flush(reply);
    // checkLink() goes on only after its promise has settled, so the result is not there right
    // after flush().
    await vi.waitFor(() => expect(activation.problem()).toBe(`account.activate.errors.${problem}`));
    expect(activation.isOpen()).toBe(isOpen);
  });

  // An unknown error text gives no problem key, so the server's own words must appear as an alert.
  it('is silent about no refusal', async () => {
    const { checks } = open(link);
    checks()[0]?.flush({ succeeded: false, errors: ['Ask Ann'] });
    await vi.waitFor(() => expect(shownAlert()?.text).toBe('Ask Ann'));
  });
});
