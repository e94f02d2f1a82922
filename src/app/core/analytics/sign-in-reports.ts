import { inject, Service } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { filter, first, switchMap } from 'rxjs';
import { GrantType } from '#app/api/security/types';
import { authUserLoginSuccess, signInAccepted, signInFormSent } from '#app/core/auth-state/actions';
import { AlertService } from '#app/core/messages/alert-service';
import { signInPage } from '#app/core/routing/sign-in-page';
import { AnalyticService } from './analytic-service';
import { OptimizelyService } from './optimizely-service';

/** Tells the tag manager and the testing service what people do on the sign-in page, and what it tells them. */
@Service()
export class SignInReports {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly analyticService = inject(AnalyticService);
  private readonly optimizelyService = inject(OptimizelyService);
  private readonly router = inject(Router);

  follow(): void {
    // The server judges what the fields hold, so there is nothing to say about them.
    this.actions$
      .pipe(ofType(signInFormSent))
      .subscribe(() => this.analyticService.sendFormSubmitInfo(new FormGroup({}), 'login'));
    this.alertService.getMessage().subscribe((message) => {
      if (message?.type !== 'error' || !message.text || !this.isOnSignInPage()) return;
      this.analyticService.sendFormValidationsErrorInfo(message.text, 'login page');
    });
    this.actions$
      .pipe(
        ofType(signInAccepted),
        // Variants are compared by those who sign in here with a password alone.
        filter(({ payload: grant }) => grant === GrantType.Password && this.isOnSignInPage()),
        switchMap(() => this.actions$.pipe(ofType(authUserLoginSuccess), first())),
      )
      .subscribe(({ payload }) => void this.optimizelyService.reportSignIn(payload.user));
  }

  private isOnSignInPage(): boolean {
    return this.router.url.startsWith(signInPage);
  }
}
