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

  /** The account has another language than the screen: picking the same one again saves it. */
  private isUnsaved = false;

  /** The texts change at once; the page reloads, where that is wanted, when the account has the language. */
  async changeTo({ code }: Language, { reload = false } = {}): Promise<void> {
    localStorage.setItem(StorageKey.changeLanguage, '1');
    const isInUse = code === this.storeService.getSelector(selectCurrentLanguage)?.code;
    if (isInUse && !this.isUnsaved) return;
    // A message stays in the words that it came in.
    this.alertService.reset();
    await Promise.all([
      this.clearCacheService.deleteCacheByAPIUrl(repliesInUsersLanguage),
      this.feedbackTopicCacheService.deleteTopicCache(),
    ]);
    const error = () => this.alertService.error(null, false, 'shared.errors.request-failed');
    if (this.storeService.getSelector(selectAuthLoggedIn)) {
      this.isUnsaved = true;
      const next = () => {
        this.isUnsaved = false;
        this.loadAnew(reload);
      };
      this.translateManager.putLanguages(code).subscribe({ next, error });
    }
    localStorage.setItem(StorageKey.currentLanguage, code);
    this.translateManager.setAppLanguage(code).subscribe({ error });
  }

  /** The areas listen, and read anew what the server has worded. */
  private loadAnew(reload: boolean): void {
    if (reload) return this.document.defaultView?.location.reload();
    for (const action of [settingsStorePending(), settingsLanguageSaved()]) this.store.dispatch(action);
  }
}
