import type { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, inject, signal } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { AlertService } from '#app/core/messages/alert-service';
import { explainFailure } from '#app/core/messages/explain-failure';

/** Sends what a form asks for, one request at a time: a second press of its button does nothing. */
export class FormRequest {
  private readonly alertService = inject(AlertService);

  readonly isBusy = signal(false);
  /** The server may have done what was asked for, and only its answer have been lost. */
  isAnswerLost = false;
  /** Whoever has not waited for a slow answer may be typing elsewhere, and must not be led away. */
  isPageLeft = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isPageLeft = true));
  }

  /** Nothing when the server has not done it; the alert strip says why. */
  async send<Reply>(request: Observable<Reply>): Promise<Reply | null> {
    if (this.isBusy()) return null;
    this.isBusy.set(true);
    this.alertService.reset();
    try {
      return await firstValueFrom(request);
    } catch (failure) {
      const { status } = failure as HttpErrorResponse;
      this.isAnswerLost ||= status === 0 || status >= 500;
      explainFailure(this.alertService, failure as HttpErrorResponse);
      return null;
    } finally {
      this.isBusy.set(false);
    }
  }
}
