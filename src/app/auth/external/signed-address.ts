import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, map, of } from 'rxjs';
import { KavCustomerAccessTokenService } from '#app/api/customer-access-token/client';

/** The address of another system with the token that signs the customer in there. */
@Service()
export class SignedAddress {
  private readonly kavCustomerAccessTokenService = inject(KavCustomerAccessTokenService);

  of(redirectUrl: string): Promise<string | null> {
    return firstValueFrom(
      this.kavCustomerAccessTokenService.getRedirectUrlWithToken({ redirectUrl }).pipe(
        map((reply) => reply.redirectUrl),
        catchError(() => of(null)),
      ),
    );
  }
}
