/*
 * Follows a language through its whole life: chosen at the start, loaded, written in document and
 * dates, picked by the user, saved on the account. The store, the translate service and the
 * language classes are real; only HTTP and the cache clearing are replaced. Text files and the
 * account therefore answer when a test flushes them, which lets it look at the state between two
 * steps. The helpers build on each other: startIn offers languages and delivers the texts,
 * openPage adds those of an area.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { provideTranslateLoader, provideTranslateService, TranslateService } from '@ngx-translate/core';
import { CachedFamily, ClearCacheService } from '#app/api/cache/clear-cache-service';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { writeLocal } from '#app/core/dates/date-reading';
import { settingsFetched } from '#app/core/settings/actions';
import { selectCurrentLanguage } from '#app/core/settings/selectors';
import { initialSettingsState } from '#app/core/settings/state';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { AreaTexts } from './area-texts';
import { LanguageSwitch } from './language-switch';
import { injectCodeTexts } from './texts';
import { TranslateFallbackPipe } from './translate-fallback';
import { TranslateManager } from './translate-manager';
import { TranslationLoader } from './translation-loader';

const language = (code: string, isRightToLeft = false) => ({ code, name: code, isRightToLeft });
const czech = language('cs-CZ');
const arabic = language('ar-EG', true);
/**
 * Also serves the files of an area: "cs-CZ/home" gives ./assets/localizations/cs-CZ/home.json.
 */
const textsOf = (code: string) => `./assets/localizations/${code}.json`;
const accountPath = '/storefrontapi/kav/account/settings';

describe('language', () => {
  let store: Store;
  let http: HttpTestingController;
  // Collects what the replaced cache service is told to drop.
  const forgotten: CachedFamily[] = [];
  const deleteCacheByAPIUrl = async (families: CachedFamily[]) => void forgotten.push(...families);
  const current = () => store.selectSignal(selectCurrentLanguage)()?.code;

  beforeEach(() => {
    ({ store, http } = startStore(
      provideTranslateService({ loader: provideTranslateLoader(TranslationLoader) }),
      { provide: ClearCacheService, useValue: { deleteCacheByAPIUrl } },
    ));
  });

  // The order counts: the first language offered is taken when the stored one is not among them.
  const offer = (...availableLanguages: ReturnType<typeof language>[]) =>
    store.dispatch(settingsFetched({ ...initialSettingsState.data, availableLanguages }));

  // The second argument is for languages whose texts come from another file, as am-ET reads en-US.
  // The language becomes the current one only some time after the answer, hence the wait.
  async function deliver(code: string, written = code): Promise<void> {
    http.expectOne(textsOf(written)).flush({});
    await vi.waitFor(() => expect(current()).toBe(code));
  }

  // The stored code must be there before TranslateManager is injected, since its creation already
  // asks for the texts of the last visit.
  async function startIn(code: string): Promise<void> {
    offer(czech, arabic);
    localStorage.setItem('current-language', code);
    TestBed.inject(TranslateManager).languageWorker();
    await deliver(code);
  }

  /** Only what comes after the sign-in writes dates. */
  async function openPage(written: string): Promise<void> {
    // Not awaited yet: the promise settles only after both files below are answered.
    const opened = TestBed.inject(AreaTexts).load('home');
    for (const file of ['shared', 'home']) {
      (await vi.waitFor(() => http.expectOne(textsOf(`${written}/${file}`)))).flush({});
    }
    await opened;
  }

  it.each([
    [null, 'cs-CZ'],
    ['ar-EG', 'ar-EG'],
    ['de-DE', 'cs-CZ'],
  ])('of a visitor who last used %s is %s', async (stored, code) => {
    if (stored) localStorage.setItem('current-language', stored);
    offer(czech, arabic);
    TestBed.inject(TranslateManager).languageWorker();
    await deliver(code);
    expect(localStorage.getItem('current-language')).toBe(code);
  });

  it('of the last visit loads before the settings arrive', async () => {
    localStorage.setItem('current-language', 'cs-CZ');
    const manager = TestBed.inject(TranslateManager);
    // The request is there although no settings have come and languageWorker has not run.
    http.expectOne(textsOf('cs-CZ')).flush({ greeting: 'Ahoj' });
    await vi.waitFor(() => expect(TestBed.inject(TranslateService).instant('greeting')).toBe('Ahoj'));
    offer(czech);
    manager.languageWorker();
    expect(current()).toBe('cs-CZ');
  });

  it('turns document and dates, also those that are written already', async () => {
    // A computed value keeps its result until a signal it has read changes. The second reading
    // below is Czech only because writing a date also reads such a signal.
    const written = computed(() => writeLocal(new Date(2024, 4, 1), 'd. MMMM'));
    await startIn('ar-EG');
    const { documentElement } = document;
    expect([documentElement.lang, documentElement.dir]).toEqual(['ar', 'rtl']);
    await openPage('ar-EG');
    expect(written()).toBe('1. مايو');

    // Awaiting this here would block the test, as it waits for the answers given below.
    void TestBed.inject(LanguageSwitch).changeTo(czech);
    await vi.waitFor(() => http.expectOne(textsOf('cs-CZ')).flush({}));
    // The page opened above has loaded both files in Arabic, so the switch needs them in Czech
    // too.
    for (const file of ['shared', 'home']) http.expectOne(textsOf(`cs-CZ/${file}`)).flush({});
    await vi.waitFor(() => expect(current()).toBe('cs-CZ'));
    expect([documentElement.lang, documentElement.dir]).toEqual(['cs', 'ltr']);
    expect(written()).toBe('1. května');
  });

  // Texts and date names are found separately: am-ET has English texts but Amharic dates, while
  // de-DE has neither and falls back to English for both. Burmese also puts the month before the
  // day.
  it.each([
    ['rw-RW', 'rw-RW', 'Ku cyumweru, 5 Gicuransi'],
    ['am-ET', 'en-US', 'እሁድ, 5 ሜይ'],
    ['my-MM', 'my-MM', 'မေ 5၊ တနင်္ဂနွေ'],
    ['de-DE', 'en-US', 'Sunday, 5 May'],
  ])('names days and months in %s', async (code, written, text) => {
    const sunday = new Date(2024, 4, 5);
    offer(language(code));
    TestBed.inject(TranslateManager).languageWorker();
    await deliver(code, written);
    await openPage(written);
    expect(writeLocal(sunday, 'EEEE, d MMMM')).toBe(text);
  });

  describe('that a signed-in user picks', () => {
    const dispatched: string[] = [];
    const saving = () => vi.waitFor(() => http.expectOne({ method: 'PUT', url: accountPath }));

    beforeEach(async () => {
      await startIn('cs-CZ');
      store.dispatch(authUserLoginSuccess({ user: { id: 'u1' } as CurrentUser, homePageUrl: '/' }));
      // Bound before the spy replaces it; otherwise the mock would call itself without end.
      const dispatch = store.dispatch.bind(store);
      // Start and sign-in have left their traces; each test sees only what its own steps cause.
      dispatched.length = forgotten.length = 0;
      vi.spyOn(store, 'dispatch').mockImplementation(((action: { type: string }) => {
        dispatched.push(action.type);
        return dispatch(action);
      }) as typeof store.dispatch);
    });

    it('is saved on the account; then what the server words loads anew', async () => {
      void TestBed.inject(LanguageSwitch).changeTo(arabic);
      await deliver('ar-EG');
      expect(dispatched).toEqual(['SETTINGS_LANGUAGE_CHANGE']);
      const save = await saving();
      expect(save.request.body).toEqual({ currentLanguageCode: 'ar-EG' });
      // While the save is on its way the cached answers stay; they are dropped once the account
      // has the language.
      expect(forgotten).toEqual([]);
      save.flush({});
      await vi.waitFor(() =>
        expect(dispatched.slice(1)).toEqual(['SETTINGS_STORE_PENDING', 'SETTINGS_LANGUAGE_SAVED']),
      );
      expect(forgotten.map(({ url }) => url?.split('/').at(-1))).toEqual([
        'user',
        'insights',
        'promotions',
        'carousel-banners',
        'topics',
      ]);
    });

    it('stays on the screen when the account cannot be saved, and picking it again saves it', async () => {
      void TestBed.inject(LanguageSwitch).changeTo(arabic);
      await deliver('ar-EG');
      (await saving()).flush(null, { status: 400, statusText: 'Broken' });
      await vi.waitFor(() => expect(shownAlert()).toMatchObject({ type: 'error' }));
      expect(dispatched).toEqual(['SETTINGS_LANGUAGE_CHANGE']);
      // Arabic is in use by now, but the mark for an unsaved language is still in storage, so
      // changeTo does not take this for a repeated pick and sends the save again.
      void TestBed.inject(LanguageSwitch).changeTo(arabic);
      (await saving()).flush({});
      await vi.waitFor(() => expect(dispatched).toContain('SETTINGS_LANGUAGE_SAVED'));
      // The second pick has something to save and therefore clears the message of the first
      // failure.
      expect(shownAlert()).toBeNull();
    });

    it('is forgotten where the one in use was picked again before its texts came', async () => {
      const first = TestBed.inject(LanguageSwitch).changeTo(arabic);
      // Can be awaited at once, since the Czech texts are there already and nothing has to be
      // saved.
      await TestBed.inject(LanguageSwitch).changeTo(czech);
      http.expectOne(textsOf('ar-EG')).flush({});
      // The first call goes on after its texts, finds that Arabic is no longer in use and returns
      // before it writes to storage or to the account. The verify below would fail on a save left
      // open.
      await first;
      http.verify();
      expect([current(), localStorage.getItem('current-language')]).toEqual(['cs-CZ', 'cs-CZ']);
    });

    it('gives way to the account at the next load, once that has it', async () => {
      const manager = TestBed.inject(TranslateManager);
      // Plays the next start, at which the account names its own language.
      const load = (code: string) => {
        manager.languageWorker();
        manager.userLanguage(language(code));
      };
      void TestBed.inject(LanguageSwitch).changeTo(arabic);
      await deliver('ar-EG');
      (await saving()).flush(null, { status: 400, statusText: 'Broken' });
      await vi.waitFor(() => expect(shownAlert()).not.toBeNull());
      // The account still says Czech, but the pick is marked as unsaved: Arabic stays and is sent
      // once more. With that saved the mark goes, and the second load lets the account win.
      load('cs-CZ');
      expect(localStorage.getItem('current-language')).toBe('ar-EG');
      http.expectOne({ method: 'PUT', url: accountPath }).flush({});
      await vi.waitFor(() => expect(localStorage.getItem('unsaved-language')).toBeNull());
      load('cs-CZ');
      expect(localStorage.getItem('current-language')).toBe('cs-CZ');
    });

    it('asks for nothing when it is the one in use', async () => {
      await TestBed.inject(LanguageSwitch).changeTo(czech);
      // Neither texts nor a save were requested.
      http.verify();
      expect(forgotten).toEqual([]);
      // The flag is set before anything is compared, so even a pick without effect leaves it.
      expect(localStorage.getItem('change_language')).toBe('1');
    });
  });

  it('gives the server’s words where a key has no text, or one that is still looked for', async () => {
    // Both inject services when they are created, so they need an injection context.
    const pipe = TestBed.runInInjectionContext(() => new TranslateFallbackPipe());
    const textOf = TestBed.runInInjectionContext(injectCodeTexts);
    await startIn('cs-CZ');
    const errors = { limit: 'Limit {{ litres }}', soughtFor: '' };
    TestBed.inject(TranslateService).setTranslation('cs-CZ', { cart: { errors } });
    const words = 'Limit reached';
    const keys = ['cart.errors.limit', 'cart.errors.soughtFor', 'cart.errors.unheard', 'cart.errors'];
    // The pipe hands back the key itself where a text exists, and the server's words otherwise.
    // The last key, "cart.errors", names a group of texts and not a text, so it counts as having
    // none.
    expect(keys.map((key) => pipe.transform(key, words))).toEqual(['cart.errors.limit', words, words, words]);
    // The function returns the finished text instead of the key, with 5 put in for litres.
    expect(keys.map((key) => textOf(key, words, { litres: 5 }))).toEqual(['Limit 5', words, words, words]);
  });
});
