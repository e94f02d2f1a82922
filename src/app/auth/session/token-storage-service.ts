import { Service } from '@angular/core';
import type { TokenResponse } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/** Keeps the tokens in local storage, where guards, hubs and other tabs read them too. */
@Service()
export class AuthenticationTokenStorageService {
  getToken(): TokenResponse | null {
    return readJson(StorageKey.bearerToken);
  }

  /** A renewal may leave the refresh token out; the present one then stays valid. */
  updateToken(reply: TokenResponse): void {
    const refresh_token = reply.refresh_token ?? this.getToken()?.refresh_token;
    localStorage.setItem(StorageKey.bearerToken, JSON.stringify({ ...reply, refresh_token }));
    if (!reply.expires_in) return;
    localStorage.setItem(StorageKey.bearerTokenExpirationDate, expiryOf(reply).toISOString());
  }

  clear(): void {
    localStorage.removeItem(StorageKey.bearerToken);
    localStorage.removeItem(StorageKey.bearerTokenExpirationDate);
    localStorage.removeItem(StorageKey.userType);
  }
}

export const expiryOf = (reply: TokenResponse): Date => new Date(Date.now() + reply.expires_in * 1000);
