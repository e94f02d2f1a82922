/*
 * Loads the feedback topics whenever they are requested, and requests them again once a new
 * language has been saved. Both paths meet in feedbackTopicsPending, so a reload goes through the
 * same states as a first load.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, switchMap } from 'rxjs';
import { KavApiFeedbackService } from '#app/api/feedback/client';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { failureTo } from '#app/core/store/operators';
import * as feedback from './actions';

@Service()
export class FeedbackTopicsEffects {
  private readonly actions$ = inject(Actions);
  private readonly kavApiFeedbackService = inject(KavApiFeedbackService);

  readonly languageSaved$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settingsLanguageSaved),
      map(() => feedback.feedbackTopicsPending()),
    ),
  );

  /**
   * A newer request drops the one still running, so a late answer in the former language cannot
   * overwrite the current topics.
   */
  readonly feedbackTopicsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(feedback.feedbackTopicsPending),
      switchMap(() =>
        this.kavApiFeedbackService.getTopics().pipe(
          map((topics) => feedback.feedbackTopicsFetched(topics)),
          failureTo((error) => feedback.feedbackTopicsError(error)),
        ),
      ),
    ),
  );
}
