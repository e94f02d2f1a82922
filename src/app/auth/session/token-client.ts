import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { BaseService } from '#app/api/rest-client';
import { securityTokensOperations } from '#app/api/security/operations';
import type { GrantType, TokenResponse } from '#app/api/security/types';

/** The fields of a request for tokens, in their order. One without a value travels as the text "null". */
export interface TokenForm extends Record<string, string | null | undefined> {
  grant_type: GrantType;
}

const headers = { 'Content-Type': 'application/x-www-form-urlencoded', Accept: 'application/json' };

/** Speaks to the token endpoint, which takes a form instead of JSON. */
@Service()
export class TokenClient extends BaseService {
  request({ grant_type, ...fields }: TokenForm): Observable<TokenResponse> {
    const body = Object.entries({ grant_type, scope: 'offline_access', ...fields }).reduce(
      (form, [name, value]) => form.append(name, value ?? 'null'),
      this.newParams(),
    );
    return this.http.post<TokenResponse>(this.rootUrl + securityTokensOperations.generateTokens.path, body, {
      headers,
    });
  }
}
