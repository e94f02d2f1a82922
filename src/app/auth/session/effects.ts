import { inject, Service } from '@angular/core';
import { authUserEdit, authUserLoginSuccess } from '#app/core/auth-state/actions';
import { selectAuthData } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { keepReply } from '#app/core/storage/last-reply';
import { StoreService } from '#app/core/store/store-service';
import { onAction } from '#app/core/store/on-action';

@Service()
export class SessionEffects {
  private readonly storeService = inject(StoreService);

  readonly UserChanged$ = onAction([authUserLoginSuccess, authUserEdit], () => {
    const { user, homePageUrl } = this.storeService.getSelector(selectAuthData);
    keepReply(StorageKey.lastUser, { user, homePageUrl });
  });
}
