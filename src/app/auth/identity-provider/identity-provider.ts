import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { settingsOperations } from '#app/api/settings/operations';
import type { AzureAdSettings } from '#app/api/settings/types';
import { StorageKey } from '#app/core/config/storage-key';

/** Whether people may sign in through an identity provider, and the way there. */
@Service()
export class IdentityProvider {
  private readonly router = inject(Router);
  private readonly enabled = signal(
    [StorageKey.idpAuthEnabled, StorageKey.idpAuthEnabledForB2C].some(
      (key) => localStorage.getItem(key) === 'true',
    ),
  );
  private settings?: Promise<AzureAdSettings>;

  /** What the last start has learned, until this one knows better. */
  readonly isOn = this.enabled.asReadonly();

  /** The last one who came from there has no account here, so the next attempt must let people choose. */
  hasUnknownUser = false;

  signIn(): Promise<boolean> {
    return this.router.navigateByUrl('/signin-oidc');
  }

  /** The first page that offers a sign-in asks for them, once. Where they cannot be read, the provider is off. */
  readSettings(): Promise<AzureAdSettings> {
    return (this.settings ??= requestSettings().then((settings) => {
      const isConsumer = settings.authMode === 'B2C';
      localStorage.setItem(StorageKey.idpAuthEnabled, String(settings.enabled && !isConsumer));
      localStorage.setItem(StorageKey.idpAuthEnabledForB2C, String(settings.enabled && isConsumer));
      this.enabled.set(settings.enabled);
      return settings;
    }));
  }
}

/** Past the request chain, which would cover the page and renew a token that is not needed here. */
async function requestSettings(): Promise<AzureAdSettings> {
  try {
    const reply = await fetch(settingsOperations.getAzureAdSettings.path);
    const settings = (await reply.json()) as AzureAdSettings;
    return { ...settings, enabled: Boolean(settings.enabled) };
  } catch {
    return { enabled: false };
  }
}
