import { inject, Service } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { KavApiFeedbackService } from '#app/api/feedback/client';
import type { FeedbackMessage } from '#app/api/feedback/types';
import { isAnswer } from '#app/api/lost-answer';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';

/** Takes messages to the brewer. */
@Service()
export class FeedbackService {
  private readonly alertService = inject(AlertService);
  private readonly kavApiFeedbackService = inject(KavApiFeedbackService);

  send(message: FeedbackMessage): Observable<unknown> {
    return this.kavApiFeedbackService.addFeedback(message).pipe(
      tellFailure(this.alertService),
      tap({
        // Nobody can look for it, and a second one would be one too many.
        error: (error: unknown) => {
          if (!isAnswer(error) && navigator.onLine) this.alertService.say('error', 'profile.maybe-sent');
        },
      }),
    );
  }
}
