import { DOCUMENT, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { Language } from '#app/api/settings/types';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { settingsLanguageSaved, settingsStorePending } from '#app/core/settings/actions';
import { selectCurrentLanguage } from '#app/core/settings/selectors';
import { TranslateManager } from './translate-manager';

/** Changes the language because the user asks for it. */
@Service()
export class LanguageSwitch {
  private readonly alertService = inject(AlertService);
  private readonly document = inject(DOCUMENT);
  private readonly store = inject(Store);
  private readonly translateManager = inject(TranslateManager);
  private readonly isSignedIn = this.store.selectSignal(selectAuthLoggedIn);
  private readonly language = this.store.selectSignal(selectCurrentLanguage);

  /**
   * Browser and account remember a language once its texts are there, or the next start would lack them. The page
   * reloads, where that is wanted, when the account has the language.
   */
  async changeTo({ code }: Language, { reload = false } = {}): Promise<void> {
    localStorage.setItem(StorageKey.changeLanguage, '1');
    const isSignedIn = this.isSignedIn();
    const isInUse = () => code === this.language()?.code;
    // Picking the same one again saves what has not reached the account.
    const isSaved = !isSignedIn || localStorage.getItem(StorageKey.unsavedLanguage) === null;
    const hasNothingToSave = isInUse() && isSaved;
    // A message stays in the words that it came in.
    if (!hasNothingToSave) this.alertService.reset();
    try {
      // Also takes back one that was picked before and is still on its way.
      await firstValueFrom(this.translateManager.setAppLanguage(code));
      if (hasNothingToSave || !isInUse()) return;
      localStorage.setItem(StorageKey.currentLanguage, code);
      localStorage.setItem(StorageKey.unsavedLanguage, '1');
      if (!isSignedIn) return;
      await firstValueFrom(this.translateManager.putLanguages(code));
      this.loadAnew(reload);
    } catch {
      this.alertService.say('error', 'shared.errors.request-failed');
    }
  }

  /** The areas listen, and read anew what the server has worded. */
  private loadAnew(reload: boolean): void {
    if (reload) return this.document.defaultView?.location.reload();
    for (const action of [settingsStorePending(), settingsLanguageSaved()]) this.store.dispatch(action);
  }
}
