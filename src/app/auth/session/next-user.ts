import { inject, Service } from '@angular/core';
import type { CurrentUser } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';
import { RememberedAccount } from '../sign-in/remembered-account';
import { UserData } from './user-data';

/** Takes over what the browser keeps, once the server has said who the user is. It loads with what follows a sign-in. */
@Service()
export class NextUser {
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly userData = inject(UserData);

  /** A session that ran out leaves its data for the same user, who may come back; another one starts anew. */
  takeOver({ id: userId, userName }: Pick<CurrentUser, 'id' | 'userName'>): void {
    const owner = localStorage.getItem(StorageKey.userId);
    if (owner !== userId) {
      const { changeLanguage, ownAccount, password, unsavedLanguage } = StorageKey;
      // The new user may have picked the language on the sign-in page, and given the password there.
      if (owner) this.userData.forgetWork(changeLanguage, ownAccount, password, unsavedLanguage);
      // A sign-out leaves no owner, but his name.
      if (localStorage.getItem(ownAccount) === null) void this.rememberedAccount.forgetOther(userName);
    }
    localStorage.setItem(StorageKey.userId, userId);
    localStorage.removeItem(StorageKey.ownAccount);
  }
}
