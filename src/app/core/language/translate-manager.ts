import { DOCUMENT, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsLanguageChange } from '#app/core/settings/actions';
import { selectAvailableLanguages } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';

/** Chooses the language, and applies it to texts, document and settings. */
@Service()
export class TranslateManager {
  private readonly document = inject(DOCUMENT);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);
  private readonly translateService = inject(TranslateService);

  languageWorker(): void {
    this.anonymousLanguage(localStorage.getItem(StorageKey.currentLanguage));
  }

  anonymousLanguage(stored: string | null): void {
    const offered = this.storeService.getSelector(selectAvailableLanguages).map((language) => language.code);
    const code = stored && offered.includes(stored) ? stored : offered[0];
    if (!code) return;
    localStorage.setItem(StorageKey.currentLanguage, code);
    this.translateService.setFallbackLang(code);
    this.setAppLanguage(code);
    this.setCurrentLanguage(code);
  }

  setAppLanguage(code: string): void {
    this.translateService.use(code);
  }

  setCurrentLanguage(code: string): void {
    const language = this.storeService
      .getSelector(selectAvailableLanguages)
      .find((offered) => offered.code === code);
    if (!language) return;
    const { documentElement } = this.document;
    documentElement.lang = code.split('-')[0] ?? code;
    documentElement.dir = language.isRightToLeft ? 'rtl' : 'ltr';
    this.store.dispatch(settingsLanguageChange(language));
  }
}
