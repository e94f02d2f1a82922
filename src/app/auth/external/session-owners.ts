import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ApiConfiguration } from '#app/api/rest-client';
import { KavApiSecurityService } from '#app/api/security/client';
import { securityOperations } from '#app/api/security/operations';
import type { CurrentUserReply, TokenResponse } from '#app/api/security/types';
import { Session } from '#app/core/session/session';

/** Tells whose session runs, and whose one would begin. */
@Service()
export class SessionOwners {
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly rootUrl = inject(ApiConfiguration).rootUrl;
  private readonly session = inject(Session);
  /** Past the request chain, which would ask for the present user. */
  private readonly http = new HttpClient(inject(HttpBackend));

  /** Nobody when the session has run out and cannot be renewed. */
  async present(): Promise<string | null> {
    if (!this.session.isAuthenticated()) return null;
    try {
      return (await firstValueFrom(this.kavApiSecurityService.getCurrentUser())).user.userName;
    } catch (error) {
      if (this.session.isAuthenticated()) throw error;
      return null;
    }
  }

  async of({ access_token }: TokenResponse): Promise<string> {
    // The background worker would answer with the record that it keeps of the present user.
    const headers = { Authorization: `Bearer ${access_token}`, 'ngsw-bypass': 'true' };
    const url = this.rootUrl + securityOperations.getCurrentUser.path;
    return (await firstValueFrom(this.http.get<CurrentUserReply>(url, { headers }))).user.userName;
  }
}
