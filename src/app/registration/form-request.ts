import type { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, Observable } from 'rxjs';
import { AlertService } from '#app/core/messages/alert-service';
import { explainFailure } from '#app/core/messages/explain-failure';
import { watchPage } from '#app/core/router-state/left-page';

/** Sends what a form asks for, one request at a time: a second press of its button does nothing. */
export class FormRequest {
  private readonly alertService = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly router = inject(Router);

  readonly isBusy = signal(false);

  /**
   * Nothing when the server has not done it; the alert strip says why. Nothing, and no word, for a form that was
   * left meanwhile: whoever has not waited may be typing elsewhere.
   */
  async send<Reply>(request: Observable<Reply>): Promise<Reply | null> {
    if (this.isBusy()) return null;
    this.isBusy.set(true);
    this.alertService.reset();
    const isPageLeft = watchPage(this.router);
    const isLeft = () => this.destroyRef.destroyed || isPageLeft();
    try {
      const reply = await firstValueFrom(request);
      return isLeft() ? null : reply;
    } catch (failure) {
      if (!isLeft()) explainFailure(this.alertService, failure as HttpErrorResponse);
      return null;
    } finally {
      this.isBusy.set(false);
    }
  }
}
