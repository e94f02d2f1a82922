import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { AuthenticationService } from '../session/authentication-service';

/** Opened on any page when the server refuses an expired password. */
@Component({
  selector: 'kav-password-reset-modal',
  imports: [AlertComponent, ButtonComponent, TranslatePipe],
  templateUrl: './password-expired.html',
})
export class PasswordResetModalComponent {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly router = inject(Router);

  protected readonly hasFailed = signal(false);

  protected async onChangePasswordClick(): Promise<void> {
    this.hasFailed.set(false);
    try {
      const queryParams = await firstValueFrom(this.kavApiSecurityService.requestPasswordResetToken());
      // The pages of the password are open to signed-out users only. It closes this dialog too.
      this.authenticationService.logoutWithoutRedirection();
      // A visitor gets no token, but a code by way of the other page.
      await (queryParams.token
        ? this.router.navigate(['/account/reset-password'], { queryParams })
        : this.router.navigate(['/account/forgot-password']));
    } catch {
      this.hasFailed.set(true);
    }
  }
}
