import { inject, Service } from '@angular/core';
import { authUserEdit, authUserLoginSuccess } from '#app/core/auth-state/actions';
import { selectAuthData } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { keepReply } from '#app/core/storage/last-reply';
import { StoreService } from '#app/core/store/store-service';
import { onAction } from '#app/core/store/on-action';
import { UserData } from './user-data';

@Service()
export class SessionEffects {
  private readonly storeService = inject(StoreService);
  private readonly userData = inject(UserData);

  readonly UserLoaded$ = onAction([authUserLoginSuccess], ({ payload: { user } }) =>
    this.userData.handOverTo(user.id),
  );

  /** After the hand-over, which ends with what was kept for another user. */
  readonly UserChanged$ = onAction([authUserLoginSuccess, authUserEdit], () => {
    const { user, homePageUrl } = this.storeService.getSelector(selectAuthData);
    keepReply(StorageKey.lastUser, { user, homePageUrl });
  });
}
