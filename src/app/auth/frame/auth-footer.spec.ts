/*
 * Renders the footer with a real settings store and stubs for the legal documents, the address and
 * the country, then compares the visible links by text and order. linksFor does the whole set-up
 * for one case: settings and circumstances go in, a list of texts comes out. A row of the table
 * names only what it changes and takes the rest from the defaults.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject } from 'rxjs';
import type { AppSettings } from '#app/api/settings/types';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { StandingPage } from '#app/core/router-state/standing-page';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import { LegalAgreementService } from '#app/legal/index';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { AuthFooter } from './auth-footer';

const support = {
  displayContactSupportEmail: true,
  displayContactSupportPhone: true,
  contactSupportEmail: 'help@example.test',
  contactSupportPhone: '800 123',
};
/**
 * The ground on which the cases lay their changes: with nothing changed, terms, privacy, email and
 * phone are all offered.
 */
const offered: Partial<AppSettings> = {
  showTermsAndConditionOnSignInFooter: true,
  showPrivacyLinkOnSignInFooter: true,
  support,
};
/**
 * Email comes before phone, and toEqual holds the footer to that order.
 */
const contacts = ['help@example.test', '800 123'];
const cookieWall = [{ name: 'CookieWall', isActive: true }];

describe('AuthFooter', () => {
  /** What stands in the footer, without the link to the questions, which is always there. */
  async function linksFor(
    settings: Partial<AppSettings>,
    { country = 'CZ', termsTitle = 'Terms', url = '/account/sign-in' } = {},
  ) {
    // One subject serves both documents, and its `observed` shows when something has begun to
    // listen.
    const document = new BehaviorSubject({ content: '', modifiedDate: '' });
    const documents = {
      currentTermsAndConditions$: document,
      currentPrivacyPolicy$: document,
    };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ modals: modalsReducer, settings: settingsReducer }),
        { provide: LegalAgreementService, useValue: documents },
        { provide: StandingPage, useValue: { url: signal(url) } },
        { provide: OPCO_CONFIGURATION, useValue: { currentConfigurationName: country } },
      ],
    });
    // An empty termsTitle leaves the terms link without a text, which the case of the missing
    // title needs.
    const footer = {
      'terms-title': termsTitle,
      'privacy-policy-title': 'Privacy',
      'cookie-policy': 'Cookies',
    };
    TestBed.inject(TranslateService).setTranslation('en', {
      shared: { footer: { ...footer, 'cookie-settings': 'Choose cookies' } },
      account: { login: { 'local-charge': '(local rate)' } },
    });
    // The later spread wins and replaces whole keys: a row that changes one field of support must
    // spread `support` itself, or it would lose the other three.
    TestBed.inject(Store).dispatch(
      settingsFetched({ ...initialSettingsState.data, ...offered, ...settings }),
    );
    const fixture = TestBed.createComponent(AuthFooter);
    // Reading the links before anything has subscribed to the documents could miss the legal ones.
    await vi.waitFor(() => expect(document.observed).toBe(true));
    await fixture.whenStable();
    const links = (fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('a, button');
    // Hidden links may stay in the DOM and are dropped by their inline style, runs of white space
    // become one space, and slice takes off the last link, the one to the questions.
    return [...links]
      .filter((link) => link.style.visibility !== 'hidden')
      .map((link) => link.textContent.trim().replace(/\s+/g, ' '))
      .slice(0, -1);
  }

  // Columns: name, expected texts in order, changed settings, and optionally country, terms title
  // and address. The same cookieWall gives two links under the default CZ and none under GR.
  it.each<[string, string[], Partial<AppSettings>, { country?: string; termsTitle?: string; url?: string }?]>(
    [
      ['shows what the country offers', ['Terms', 'Privacy', ...contacts], {}],
      ['hides a text that is switched off', ['Terms', ...contacts], { showPrivacyLinkOnSignInFooter: false }],
      ['hides a text without a title', ['Privacy', ...contacts], {}, { termsTitle: '' }],
      [
        'takes a blank phone number for none',
        ['Terms', 'Privacy', 'help@example.test'],
        { support: { ...support, contactSupportPhone: '  ' } },
      ],
      [
        'hides an address that is not to be shown',
        ['Terms', 'Privacy', '800 123'],
        { support: { ...support, displayContactSupportEmail: false } },
      ],
      [
        'offers the choice of cookies',
        ['Terms', 'Privacy', 'Choose cookies', 'Cookies', ...contacts],
        { features: cookieWall },
      ],
      [
        'offers it in one country only, and names the price of a call in another',
        ['Terms', 'Privacy', 'help@example.test', '800 123 (local rate)'],
        { features: cookieWall },
        { country: 'GR' },
      ],
      [
        'offers the privacy policy at the sign-in of Nigeria',
        ['Terms', 'Privacy', ...contacts],
        {},
        { country: 'NG' },
      ],
      [
        'but not to a new user of an outlet there',
        ['Terms', ...contacts],
        {},
        { country: 'NG', url: '/child-account-activated' },
      ],
    ],
  )('%s', async (_, links, settings, circumstances) => {
    vi.spyOn(console, 'error').mockReturnValue();
    expect(await linksFor(settings, circumstances)).toEqual(links);
  });
});
