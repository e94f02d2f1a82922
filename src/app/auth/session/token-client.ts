import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, switchMap } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { allReplies } from '#app/api/cache/data-groups';
import { BaseService } from '#app/api/rest-client';
import { securityTokensOperations } from '#app/api/security/operations';
import type { GrantType, TokenResponse } from '#app/api/security/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';

/** The fields of a request for tokens, in their order. One without a value travels as the text "null". */
export interface TokenForm extends Record<string, string | null | undefined> {
  grant_type: GrantType;
}

const headers = { 'Content-Type': 'application/x-www-form-urlencoded', Accept: 'application/json' };

/** Speaks to the token endpoint, which takes a form instead of JSON. */
@Service()
export class TokenClient extends BaseService {
  private readonly clearCache = inject(ClearCacheService);
  private readonly store = inject(Store);

  request({ grant_type, ...fields }: TokenForm): Observable<TokenResponse> {
    const body = Object.entries({ grant_type, scope: 'offline_access', ...fields }).reduce(
      (form, [name, value]) => form.append(name, value ?? 'null'),
      this.newParams(),
    );
    return this.http.post<TokenResponse>(this.rootUrl + securityTokensOperations.generateTokens.path, body, {
      headers,
    });
  }

  /** A new session begins without anything of the user before. */
  signIn(form: TokenForm): Observable<TokenResponse> {
    return this.request(form).pipe(
      switchMap(async (reply) => {
        await this.beginAnew();
        return reply;
      }),
    );
  }

  async beginAnew(): Promise<void> {
    await this.clearCache.deleteCacheByAPIUrl(allReplies);
    // A session that ran out, without a sign-out, is still in the store.
    this.store.dispatch(authUserLogout());
    // The choice of the former user to stay signed in. Whoever is asked for it makes a new one.
    localStorage.removeItem(StorageKey.rememberMe);
    // His session may have ended before the server had named him.
    localStorage.removeItem(StorageKey.ownAccount);
    localStorage.removeItem(StorageKey.sessionRunOut);
    localStorage.setItem(StorageKey.lastAction, String(Date.now()));
  }
}
