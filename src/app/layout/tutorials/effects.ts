/*
 * Loads the tutorials from the API when a pending action arrives, and raises that action itself
 * once a new language has been saved. The result travels back to the store as a fetched action.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, map, switchMap } from 'rxjs';
import { ApiTutorialsService } from '#app/api/tutorials/client';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { tutorialsFetched, tutorialsPending } from './actions';

@Service()
export class TutorialsEffects {
  private readonly actions$ = inject(Actions);
  private readonly apiTutorialsService = inject(ApiTutorialsService);
  private readonly featuresService = inject(FeaturesService);
  private readonly isSignedIn = inject(Store).selectSignal(selectAuthLoggedIn);

  readonly languageSaved$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settingsLanguageSaved),
      map(() => tutorialsPending()),
    ),
  );

  /**
   * Requests are dropped while nobody is signed in or the feature is off. A newer request cancels
   * the one under way, so a late reply cannot replace a newer list. The catch sits inside
   * switchMap so that a failure ends one request and not the whole effect.
   */
  readonly TutorialsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(tutorialsPending),
      filter(() => this.isSignedIn() && this.featuresService.ShowZubTutorialButton),
      switchMap(() =>
        this.apiTutorialsService.getTutorials().pipe(
          map((tutorials) => tutorialsFetched(tutorials)),
          // Nobody waits for a tutorial; the list of the last load stays.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
}
