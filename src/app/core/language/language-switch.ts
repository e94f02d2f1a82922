import { DOCUMENT, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { CachedFamily, ClearCacheService } from '#app/api/cache/clear-cache-service';
import { cachedPaths } from '#app/api/paths';
import type { Language } from '#app/api/settings/types';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { settingsLanguageSaved, settingsStorePending } from '#app/core/settings/actions';
import { selectCurrentLanguage } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { FeedbackTopicCacheService } from './feedback-topic-cache-service';
import { TranslateManager } from './translate-manager';

const repliesInUsersLanguage: CachedFamily[] = [
  { dataGroupName: 'performance', url: cachedPaths.currentUser },
  { dataGroupName: 'performance', url: cachedPaths.insights },
  { dataGroupName: 'performance', url: cachedPaths.promotions },
  { dataGroupName: 'performance8h', url: cachedPaths.carouselBanners },
];

/** Changes the language because the user asks for it. */
@Service()
export class LanguageSwitch {
  private readonly alertService = inject(AlertService);
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly document = inject(DOCUMENT);
  private readonly feedbackTopicCacheService = inject(FeedbackTopicCacheService);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);
  private readonly translateManager = inject(TranslateManager);

  /**
   * Browser and account remember a language once its texts are there, or the next start would lack them. The page
   * reloads, where that is wanted, when the account has the language.
   */
  async changeTo({ code }: Language, { reload = false } = {}): Promise<void> {
    localStorage.setItem(StorageKey.changeLanguage, '1');
    const isSignedIn = this.storeService.getSelector(selectAuthLoggedIn);
    const isInUse = code === this.storeService.getSelector(selectCurrentLanguage)?.code;
    // Picking the same one again saves what has not reached the account.
    const isSaved = !isSignedIn || localStorage.getItem(StorageKey.unsavedLanguage) === null;
    if (isInUse && isSaved) return;
    localStorage.setItem(StorageKey.unsavedLanguage, '1');
    // A message stays in the words that it came in.
    this.alertService.reset();
    await Promise.all([
      this.clearCacheService.deleteCacheByAPIUrl(repliesInUsersLanguage),
      this.feedbackTopicCacheService.deleteTopicCache(),
    ]);
    const error = () => this.alertService.error(null, false, 'shared.errors.request-failed');
    const next = () => {
      // The user has picked another one meanwhile.
      if (code !== this.storeService.getSelector(selectCurrentLanguage)?.code) return;
      localStorage.setItem(StorageKey.currentLanguage, code);
      if (!isSignedIn) return;
      this.translateManager.putLanguages(code).subscribe({ next: () => this.loadAnew(reload), error });
    };
    this.translateManager.setAppLanguage(code).subscribe({ next, error });
  }

  /** The areas listen, and read anew what the server has worded. */
  private loadAnew(reload: boolean): void {
    if (reload) return this.document.defaultView?.location.reload();
    for (const action of [settingsStorePending(), settingsLanguageSaved()]) this.store.dispatch(action);
  }
}
