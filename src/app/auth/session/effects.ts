import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { tap } from 'rxjs';
import { authUserEdit, authUserLoginSuccess } from '#app/core/auth-state/actions';
import { selectAuthData } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { keepReply } from '#app/core/storage/last-reply';
import { StoreService } from '#app/core/store/store-service';
import { payload } from '#app/core/store/operators';
import { UserData } from './user-data';

@Service()
export class SessionEffects {
  private readonly storeService = inject(StoreService);
  private readonly userData = inject(UserData);

  readonly UserLoaded$ = createEffect(
    () =>
      inject(Actions).pipe(
        ofType(authUserLoginSuccess),
        payload(),
        tap(({ user }) => this.userData.handOverTo(user.id)),
      ),
    { dispatch: false },
  );

  /** After the hand-over, which ends with what was kept for another user. */
  readonly UserChanged$ = createEffect(
    () =>
      inject(Actions).pipe(
        ofType(authUserLoginSuccess, authUserEdit),
        tap(() => {
          const { user, homePageUrl } = this.storeService.getSelector(selectAuthData);
          keepReply(StorageKey.lastUser, { user, homePageUrl });
        }),
      ),
    { dispatch: false },
  );
}
