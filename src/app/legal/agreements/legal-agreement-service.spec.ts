import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { settingsLanguageChange } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { LegalAgreementHub } from './legal-agreement-hub';
import { LegalAgreementService } from './legal-agreement-service';

describe('LegalAgreementService', () => {
  function start() {
    const hub = {
      start: vi.fn(),
      termsAndConditionsChanged$: new Subject<LegalDocument>(),
      privacyPolicyChanged$: new Subject<LegalDocument>(),
    };
    const { http, store } = startStore({ provide: LegalAgreementHub, useValue: hub });
    const speak = (code: string) =>
      store.dispatch(settingsLanguageChange({ code, name: code, isRightToLeft: false }));
    // The service waits for a language before it loads anything, so one is set before the tests
    // subscribe.
    speak('en-US');
    const requests = () =>
      http
        .match(() => true)
        .map((reply) => ({ reply, path: reply.request.url.split('/').slice(-2).join('/') }));
    // The service is created here, but no document is requested until a test subscribes.
    return { hub, requests, service: TestBed.inject(LegalAgreementService), speak, store };
  }
  const paths = (requests: { path: string }[]) => requests.map(({ path }) => path);
  const saying = (content: string): LegalDocument => ({ content, modifiedDate: '2026-01-01T00:00:00Z' });

  it('loads a document when it is first read, once for all readers, and again for another language', () => {
    const { requests, service, speak } = start();
    expect(requests()).toEqual([]);
    const read: (string | undefined)[] = [];
    const first = service.currentCookiePolicy$.subscribe((document) => read.push(document?.content));
    const [request] = requests();
    expect(request?.path).toBe('cookie-policy/en-US');
    request?.reply.flush(saying('Few'));
    const second = service.currentCookiePolicy$.subscribe((document) => read.push(document?.content));
    speak('en-US');
    expect(requests()).toEqual([]);
    speak('cs-CZ');
    expect(paths(requests())).toEqual(['cookie-policy/cs-CZ']);
    // The first reader gets undefined at once and then the text; the second gets the replayed text
    // without a new request. The unanswered cs-CZ request adds nothing.
    expect(read).toEqual([undefined, 'Few', 'Few']);

    // When the last reader leaves, the shared stream lets go of the store, so a further change of
    // language loads nothing.
    for (const reader of [first, second]) reader.unsubscribe();
    speak('ar-EG');
    expect(requests()).toEqual([]);
  });

  it('asks again for the next reader what did not arrive', () => {
    const { requests, service } = start();
    const reader = service.currentCookiePolicy$.subscribe();
    requests()[0]?.reply.flush(null, { status: 500, statusText: 'Broken' });
    // Leaving also cancels the pending retry; the one request found below therefore comes from the
    // new reader.
    reader.unsubscribe();
    service.currentCookiePolicy$.subscribe();
    expect(paths(requests())).toEqual(['cookie-policy/en-US']);
  });

  it('asks by itself for what did not arrive, and at once when a reader wants it, but for nothing else', () => {
    vi.useFakeTimers();
    const { requests, service } = start();
    const fail = (asked: ReturnType<typeof requests>) =>
      asked.map(({ reply }) => reply.flush(null, { status: 500, statusText: 'Broken' })).length;
    let disclaimer: LegalDocument | null | undefined = null;
    service.currentCookiePolicy$.subscribe();
    requests()[0]?.reply.flush(saying('Few'));
    service.currentDisclaimer$.subscribe((document) => (disclaimer = document));
    // The array is evaluated from left to right, so the request has already failed when
    // hasFailed() is read. The reader still has the initial undefined.
    expect([fail(requests()), service.hasFailed('getDisclaimer'), disclaimer]).toEqual([1, true, undefined]);
    // The first automatic retry comes after a pause of one second, and it fails as well.
    vi.advanceTimersByTime(1000);
    expect(fail(requests())).toBe(1);
    // Replaces the retry that is now waiting with an immediate request. The cookie policy has
    // arrived, so it is not asked for again and others stays empty.
    service.loadAgain();
    const [again, ...others] = requests();
    // An empty reply is a valid answer: the failure is lifted and the reader gets null, meaning
    // there is no such document.
    again?.reply.flush(null);
    expect([others, service.hasFailed('getDisclaimer'), disclaimer]).toEqual([[], false, null]);
    vi.useRealTimers();
  });

  it('counts a text that does not come as one that cannot be read, until it comes', () => {
    vi.useFakeTimers();
    const { requests, service } = start();
    service.currentCookiePolicy$.subscribe();
    const [request] = requests();
    const isMissing = () => service.hasFailed('getCookiePolicy');
    expect(isMissing()).toBe(false);
    // Six seconds exceed the five the service waits before it counts a text as failed. The request
    // itself stays open and can still be answered.
    vi.advanceTimersByTime(6000);
    expect(isMissing()).toBe(true);
    request?.reply.flush(saying('Few'));
    // A further six seconds show that the reply also stopped the timer, which would otherwise mark
    // the text as failed again.
    vi.advanceTimersByTime(6000);
    expect(isMissing()).toBe(false);
    vi.useRealTimers();
  });

  it('hears of new terms, and reads them again for whoever signs in', () => {
    const { hub, requests, service, store } = start();
    let terms: string | undefined;
    service.currentTermsAndConditions$.subscribe((document) => (terms = document?.content));
    requests()[0]?.reply.flush(saying('Old'));
    expect(hub.start).toHaveBeenCalled();
    // The hub's message reaches the reader directly, without a request.
    hub.termsAndConditionsChanged$.next(saying('New'));
    expect(terms).toBe('New');
    // Signing in alters what the service selects from the store although the language is the same,
    // so the terms are requested again.
    store.dispatch(authUserLoginSuccess({ user: { id: 'u-1' } as CurrentUser, homePageUrl: '/' }));
    expect(paths(requests())).toEqual(['terms-and-conditions/en-US']);
  });
});
