/*
 * Checks when LegalAcceptance opens its dialogs, and when a refusal ends the session. The helpers
 * start a store with a signed-in user, put fake legal documents in place of the service and start
 * the watch; openDialogs then lets the effects run and reads the open modals from the store.
 * Requests are answered by hand, so a test decides which acceptance date the server returns.
 */
import { TestBed } from '@angular/core/testing';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import type { CurrentUser } from '#app/api/security/types';
import { AuthenticationService } from '#app/auth/index';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectOpenModals } from '#app/ui/modals/store/index';
import { BehaviorSubject } from 'rxjs';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { LegalAgreementService } from '#app/legal/index';
import { LegalAcceptance } from './legal-acceptance';

/**
 * The documents are dated in the middle, so an acceptance can lie before, exactly at or after
 * their version.
 */
const [before, between, after] = ['2026-01-01T00:00:00Z', '2026-06-01T00:00:00Z', '2026-12-01T00:00:00Z'];

describe('LegalAcceptance', () => {
  const logout = vi.fn();
  const document = { content: '', modifiedDate: between };

  // Both documents have the same date here; signInWith lets a test replace the terms.
  function signIn(contact: CurrentUser['contact'], ...features: FeatureName[]) {
    return signInWith(document, contact, ...features);
  }

  function signInWith(
    terms: LegalDocument | undefined,
    contact: CurrentUser['contact'],
    ...features: FeatureName[]
  ) {
    // The mock is shared by the whole suite, so calls from an earlier test would otherwise be
    // counted.
    logout.mockClear();
    // LegalAcceptance reads these streams with requireSync, which throws if there is no value on
    // subscribing. A BehaviorSubject has one at once, and lets a test send another later.
    const terms$ = new BehaviorSubject(terms);
    const legalAgreementService = {
      currentTermsAndConditions$: terms$,
      currentPrivacyPolicy$: new BehaviorSubject(document),
    };
    const { store, http } = startStore(
      { provide: AuthenticationService, useValue: { logout } },
      { provide: LegalAgreementService, useValue: legalAgreementService },
    );
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(authUserLoginSuccess({ user: { id: 'u-1', contact } as CurrentUser, homePageUrl: '/' }));
    const acceptance = TestBed.inject(LegalAcceptance);
    // Creates an effect, which needs an injection context.
    TestBed.runInInjectionContext(() => acceptance.watch());
    const openDialogs = () => {
      // Effects wait for a tick. Without it the list would lack the dialogs that the latest change
      // calls for.
      TestBed.tick();
      return store
        .selectSignal(selectOpenModals)()
        .map(({ id }) => id);
    };
    return { acceptance, http, openDialogs, terms$ };
  }

  // Accepted versions are kept in localStorage by user, and the user is u-1 throughout. A version
  // left behind would keep the next test from being asked.
  afterEach(() => localStorage.clear());

  // An acceptance must be later than the document: at the very same moment it does not count, as
  // the second row shows. A missing date never counts, and the dialogs open in the order of
  // legalKinds.
  it.each([
    [after, after, []],
    [between, after, ['update-terms-and-conditions']],
    [undefined, before, ['update-terms-and-conditions', 'update-privacy-policy']],
  ])('asks a contact who accepted at %s and %s', (terms, privacy, dialogs) => {
    const contact = { termsAndConditionsAcceptedDate: terms, privacyPolicyAcceptedDate: privacy };
    expect(signIn(contact).openDialogs()).toEqual(dialogs);
  });

  // Without a document there is nothing to accept, so the watch passes over the terms until the
  // stream brings some.
  it('lets a new customer work until there are terms that he can read', () => {
    const { openDialogs, terms$ } = signInWith(undefined, { privacyPolicyAcceptedDate: after });
    expect(openDialogs()).toEqual([]);
    terms$.next(document);
    expect(openDialogs()).toEqual(['update-terms-and-conditions']);
  });

  // With an empty modifiedDate there is nothing to compare, so any acceptance date is enough. The
  // content alone makes the document one to ask for.
  it.each([
    ['nobody who has accepted them before', before, []],
    ['who has not', undefined, ['update-terms-and-conditions']],
  ])('where the terms lack their date, asks %s', (_, accepted, dialogs) => {
    const contact = { termsAndConditionsAcceptedDate: accepted, privacyPolicyAcceptedDate: after };
    expect(signInWith({ content: 'Terms', modifiedDate: '' }, contact).openDialogs()).toEqual(dialogs);
  });

  // The empty contact has accepted nothing, yet the feature replaces the questions about terms and
  // privacy instead of adding to them.
  it('asks for the age alone where a country does so', () => {
    expect(signIn({}, FeatureName.ShowAgeConfirmation).openDialogs()).toEqual(['age-confirmation-modal']);
    // The second signIn configures the test bed anew, which Angular refuses once something has
    // been injected from it.
    TestBed.resetTestingModule();
    const confirmed = { ageConfirmationAcceptedDate: before };
    expect(signIn(confirmed, FeatureName.ShowAgeConfirmation).openDialogs()).toEqual([]);
  });

  // The effect reads the open modals as well, so closing a dialog makes it run and open the dialog
  // again while the acceptance is missing.
  it('is not got rid of by closing the dialogs, only by an acceptance', async () => {
    const { acceptance, http, openDialogs } = signIn({ privacyPolicyAcceptedDate: after });
    TestBed.inject(ModalService).closeAll();
    expect(openDialogs()).toEqual(['update-terms-and-conditions']);

    // Awaited only after the flush: the promise settles with the reply, so awaiting it here would
    // hang.
    const accepting = acceptance.accept('terms');
    http.expectOne('/storefrontapi/kav/account/terms-and-conditions/accepted').flush({ acceptedDate: after });
    await accepting;
    TestBed.inject(ModalService).closeAll();
    expect(openDialogs()).toEqual([]);
  });

  // The server answers with January for a document of June, so the dates alone would ask again.
  // What stops the question is the version remembered on the device, which equals the modifiedDate
  // of the document.
  it('asks for a version once, also when its date lies ahead of the acceptance', async () => {
    const { acceptance, http, openDialogs } = signIn({ privacyPolicyAcceptedDate: after });
    const accepting = acceptance.accept('terms');
    http
      .expectOne('/storefrontapi/kav/account/terms-and-conditions/accepted')
      .flush({ acceptedDate: before });
    await accepting;
    TestBed.inject(ModalService).closeAll();
    expect(openDialogs()).toEqual([]);
  });

  // Accepting takes the terms out of the declined set. Otherwise the last refusal would count as
  // the second, return false and sign the user out.
  it('lets a user think again about a later version, who has declined and then accepted this one', async () => {
    const { acceptance, http } = signIn({});
    acceptance.decline('terms');
    const accepting = acceptance.accept('terms');
    http.expectOne('/storefrontapi/kav/account/terms-and-conditions/accepted').flush({ acceptedDate: after });
    await accepting;
    expect(acceptance.decline('terms')).toBe(true);
  });

  // Refusals are counted by document: one for the terms and one for privacy are both first ones,
  // and the next for the terms is the second.
  it('signs out with the second refusal of the same document', () => {
    const { acceptance } = signIn({});
    expect([acceptance.decline('terms'), acceptance.decline('privacy')]).toEqual([true, true]);
    expect(logout).not.toHaveBeenCalled();
    expect(acceptance.decline('terms')).toBe(false);
    expect(logout).toHaveBeenCalledOnce();
  });
});
