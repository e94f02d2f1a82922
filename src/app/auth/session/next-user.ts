import { inject, Service } from '@angular/core';
import type { CurrentUser } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';
import { RememberedAccount } from '../sign-in/remembered-account';
import { BrowserSession } from './browser-session';

/** Takes over what the browser keeps, once the server has said who the user is. It loads with what follows a sign-in. */
@Service()
export class NextUser {
  private readonly browserSession = inject(BrowserSession);
  private readonly rememberedAccount = inject(RememberedAccount);

  /** A session that ran out leaves its data for the same user, who may come back; another one starts anew. */
  takeOver({ id, userName }: Pick<CurrentUser, 'id' | 'userName'>): void {
    const { changeLanguage, ownAccount, unsavedLanguage } = StorageKey;
    const owner = localStorage.getItem(StorageKey.userId);
    const ownerOfTab = sessionStorage.getItem(StorageKey.userId);
    // The new user may have picked the language on the sign-in page. What the last one had picked is not for his account.
    const picked = localStorage.getItem(changeLanguage) === null ? [] : [changeLanguage, unsavedLanguage];
    if (owner && owner !== id) this.browserSession.forgetUser([ownAccount, ...picked]);
    // Another tab may have heard of him first.
    else if (ownerOfTab && ownerOfTab !== id) this.browserSession.forgetTab();
    // A sign-out leaves no owner, but his name.
    if (owner !== id && localStorage.getItem(ownAccount) === null) {
      void this.rememberedAccount.forgetOther(userName);
    }
    localStorage.setItem(StorageKey.userId, id);
    sessionStorage.setItem(StorageKey.userId, id);
    localStorage.removeItem(ownAccount);
  }
}
