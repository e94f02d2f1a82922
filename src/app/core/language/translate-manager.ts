import { Directionality } from '@angular/cdk/bidi';
import { DOCUMENT, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { finalize, Observable, switchMap, tap } from 'rxjs';
import { CachedFamily, ClearCacheService } from '#app/api/cache/clear-cache-service';
import { cachedPaths } from '#app/api/paths';
import type { Language } from '#app/api/settings/types';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsLanguageChange, settingsLanguagePending } from '#app/core/settings/actions';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { OwnSettings } from '#app/core/settings/own-settings';
import { selectAvailableLanguages } from '#app/core/settings/selectors';
import { StyleService } from '#app/core/styles/style-service';
import { FeedbackTopicCacheService } from './feedback-topic-cache-service';
import { LocaleData } from './locale-data';

const repliesInUsersLanguage: CachedFamily[] = [
  { dataGroupName: 'performance', url: cachedPaths.currentUser },
  { dataGroupName: 'performance', url: cachedPaths.insights },
  { dataGroupName: 'performance', url: cachedPaths.promotions },
  { dataGroupName: 'performance8h', url: cachedPaths.carouselBanners },
];

/**
 * Chooses the language, and applies it to texts, formats, document and settings.
 * The settings name a current language once its texts are there.
 */
@Service()
export class TranslateManager {
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly directionality = inject(Directionality);
  private readonly document = inject(DOCUMENT);
  private readonly feedbackTopicCacheService = inject(FeedbackTopicCacheService);
  private readonly loadFailure = inject(LoadFailureService);
  private readonly localeData = inject(LocaleData);
  private readonly ownSettings = inject(OwnSettings);
  private readonly store = inject(Store);
  private readonly styleService = inject(StyleService);
  private readonly translateService = inject(TranslateService);
  private readonly isSignedIn = this.store.selectSignal(selectAuthLoggedIn);
  private readonly languages = this.store.selectSignal(selectAvailableLanguages);

  /** What the account said before is out of date. */
  private isPickedMeanwhile = false;
  private isSaving = false;

  constructor() {
    this.translateService.onLangChange
      .pipe(takeUntilDestroyed())
      .subscribe(({ lang }) => this.setCurrentLanguage(lang));
    // The texts of the last visit load beside the settings, not after them.
    const last = storedLanguage();
    if (last) this.setAppLanguage(last);
  }

  /** The settings call it when they have arrived, and again when the user is known. */
  languageWorker(): void {
    if (this.isSignedIn()) this.getUserLanguages();
    else this.anonymousLanguage(storedLanguage());
  }

  anonymousLanguage(stored: string | null): void {
    const offered = this.languages().map((language) => language.code);
    const [first] = offered;
    // Without an offer, as in the phone app before a country is chosen, nothing is remembered.
    if (!first) this.setAppLanguage(stored ?? 'en-US');
    else this.changeTo(stored && offered.includes(stored) ? stored : first);
  }

  getUserLanguages(): void {
    this.isPickedMeanwhile = false;
    this.store.dispatch(settingsLanguagePending());
  }

  /** The account's language wins, unless one that was picked on this device has not reached it. */
  userLanguage(language: Language | null | undefined): void {
    const picked = storedLanguage();
    const isUnsaved = localStorage.getItem(StorageKey.unsavedLanguage) !== null;
    const code = isUnsaved || this.isPickedMeanwhile ? picked : language?.code;
    if (code) this.changeTo(code);
    if (picked && isUnsaved && !this.isSaving)
      this.putLanguages(picked).subscribe({ error: () => undefined });
  }

  /** What the server has worded is forgotten once it words it anew: without the network it is all there is. */
  putLanguages(code: string): Observable<unknown> {
    localStorage.setItem(StorageKey.unsavedLanguage, '1');
    this.isPickedMeanwhile = this.isSaving = true;
    return this.ownSettings.save({ currentLanguageCode: code }).pipe(
      switchMap(() =>
        Promise.all([
          this.clearCacheService.deleteCacheByAPIUrl(repliesInUsersLanguage),
          this.feedbackTopicCacheService.deleteTopicCache(),
        ]),
      ),
      tap(() => localStorage.removeItem(StorageKey.unsavedLanguage)),
      finalize(() => (this.isSaving = false)),
    );
  }

  setAppLanguage(code: string): Observable<unknown> {
    return this.translateService.use(code);
  }

  setCurrentLanguage(code: string): void {
    this.localeData.use(code);
    const language = this.languages().find((offered) => offered.code === code);
    if (!language) return;
    const { documentElement } = this.document;
    documentElement.lang = code.split('-')[0] ?? code;
    documentElement.dir = language.isRightToLeft ? 'rtl' : 'ltr';
    this.directionality.valueSignal.set(language.isRightToLeft ? 'rtl' : 'ltr');
    void this.styleService.includeRTL(language.isRightToLeft);
    void this.styleService.includeLangStyles(code);
    this.store.dispatch(settingsLanguageChange(language));
  }

  private changeTo(code: string): void {
    localStorage.setItem(StorageKey.currentLanguage, code);
    this.translateService.setFallbackLang(code);
    this.setAppLanguage(code).subscribe({
      error: () => this.loadFailure.offerRetry(() => this.changeTo(code)),
    });
  }
}

const storedLanguage = (): string | null => localStorage.getItem(StorageKey.currentLanguage);
