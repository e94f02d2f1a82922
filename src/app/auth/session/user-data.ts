import { inject, Service } from '@angular/core';
import { cookiesOfUser } from '#app/core/config/cookie-name';
import { keptAtSignOut, StorageKey, unfinishedWork } from '#app/core/config/storage-key';
import { hasRunOut } from '#app/core/session/run-out';
import { CookiesService } from '#app/core/storage/cookies-service';
import { StorageService } from '#app/core/storage/storage-service';
import { RememberedAccount } from '../sign-in/remembered-account';

const userKeys = Object.values(StorageKey).filter((key) => !keptAtSignOut.includes(key));

/** What the browser keeps for one user: the depot, unsent changes of the cart, saved cards. */
@Service()
export class UserData {
  private readonly cookiesService = inject(CookiesService);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly storageService = inject(StorageService);

  /** None of it may reach the next user of this browser. */
  forget(): void {
    // Whose session has run out comes back to where he was.
    this.forgetWork(...(hasRunOut() ? unfinishedWork : []));
    void this.rememberedAccount.forgetPassword();
  }

  /**
   * What this tab alone knows of him, when he has signed out in another one. What they share is forgotten there, and
   * may be the next user's by now.
   */
  forgetTab(): void {
    for (const key of userKeys) sessionStorage.removeItem(key);
  }

  forgetWork(...kept: StorageKey[]): void {
    for (const key of userKeys) {
      if (kept.includes(key)) continue;
      this.storageService.removeItem(key);
      // Some of it lives as long as the tab, in which the next user may sign in.
      sessionStorage.removeItem(key);
    }
    for (const cookie of cookiesOfUser) this.cookiesService.deleteCookie(cookie);
  }
}
