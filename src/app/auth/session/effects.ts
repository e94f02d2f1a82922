import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { tap } from 'rxjs';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { payload } from '#app/core/store/operators';
import { UserData } from './user-data';

@Service()
export class SessionEffects {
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
}
