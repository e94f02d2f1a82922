import { inject, Service } from '@angular/core';
import type { TokenRefusal } from '#app/api/security/types';
import { AlertService } from '#app/ui/alert/alert-service';

/** Says in the alert strip why a sign-in or a code was refused. */
@Service()
export class SignInMessages {
  private readonly alertService = inject(AlertService);

  /** Without a code the server has not answered. `refusal` holds the figures that some texts name. */
  handleErrorResponse(code: string | undefined, refusal: Partial<TokenRefusal> = {}): void {
    void refusal;
    this.alertService.error(null, false, `account.login.errors-messages.${code}`);
  }
}
