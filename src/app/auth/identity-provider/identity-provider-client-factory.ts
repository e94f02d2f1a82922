import { inject, Service } from '@angular/core';
import type { IPublicClientApplication } from '@azure/msal-browser';
import { IdentityProvider } from './identity-provider';

@Service()
export class IdentityProviderClientFactory {
  private readonly identityProvider = inject(IdentityProvider);

  /** The client that speaks to the identity provider; nothing while the server has it switched off. */
  async create(): Promise<IPublicClientApplication | null> {
    const settings = await this.identityProvider.readSettings();
    if (!settings.enabled) return null;
    const { createClient } = await import('./identity-provider-client');
    return createClient(settings);
  }
}
