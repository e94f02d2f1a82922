/*
 * Fetches the provider's library and the server's settings side by side, and maps the settings to
 * the configuration of a new client. No client is kept: whoever calls `create` again asks for the
 * settings again and gets another one.
 */
import { inject, Service } from '@angular/core';
import type { Configuration, IPublicClientApplication } from '@azure/msal-browser';
import { firstValueFrom } from 'rxjs';
import { KavApiSettingsService } from '#app/api/settings/client';
import type { AzureAdSettings } from '#app/api/settings/types';

/** Builds the client of the identity provider from the server's settings, when it is needed. */
@Service()
export class IdentityProviderClientFactory {
  private readonly kavApiSettingsService = inject(KavApiSettingsService);

  async create(): Promise<IPublicClientApplication> {
    // The import is dynamic, so the library loads with the first call. If either part fails, the
    // promise rejects and no client is built.
    const [{ createStandardPublicClientApplication }, settings] = await Promise.all([
      import('@azure/msal-browser'),
      firstValueFrom(this.kavApiSettingsService.getAzureAdSettings()),
    ]);
    return createStandardPublicClientApplication(clientConfiguration(settings));
  }
}

export function clientConfiguration({
  instance = '',
  clientId = '',
  ...settings
}: AzureAdSettings): Configuration {
  const isBusiness = settings.authMode === 'B2B';
  // Tenant name `shop` and policy `p1` give `shop/p1`. It is appended to `instance` without a
  // slash between them.
  const tenant = isBusiness
    ? settings.tenantId
    : `${settings.tenantName}/${settings.policies?.SignUpSignInPolicyId}`;
  return {
    auth: {
      clientId,
      authority: instance + tenant,
      knownAuthorities: [instance],
      redirectUri: `${location.origin}/signin-oidc`,
      postLogoutRedirectUri: '/',
    },
    cache: { cacheLocation: isBusiness ? 'localStorage' : 'sessionStorage' },
  };
}
