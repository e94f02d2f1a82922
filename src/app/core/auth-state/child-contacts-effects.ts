/*
 * Answers each request for child contacts with a call to the server, and turns the reply into a
 * success action that the reducer stores or a failure into an error action that it does not
 * handle.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of, switchMap } from 'rxjs';
import { ApiContactService } from '#app/api/child-contacts/client';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { payload } from '#app/core/store/operators';
import {
  authUserGetChildContacts,
  authUserGetChildContactsError,
  authUserGetChildContactsSuccess,
} from './actions';

/** The people who order under the account of the signed-in user. The latest search counts; a failed one leaves the last list. */
@Service()
export class ChildContactsEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly apiContactService = inject(ApiContactService);

  /**
   * The error is caught inside the inner stream, so one failed search does not end the effect for
   * later ones. tellFailure has to stand before catchError, after which no error would be left to
   * tell of.
   */
  readonly ChildContactsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(authUserGetChildContacts),
      payload(),
      switchMap((criteria) =>
        this.apiContactService.getChildContacts(criteria).pipe(
          map((result) => authUserGetChildContactsSuccess(result)),
          tellFailure(this.alertService),
          catchError(() => of(authUserGetChildContactsError())),
        ),
      ),
    ),
  );
}
