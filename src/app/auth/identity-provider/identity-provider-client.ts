/*
 * Builds the MSAL client from the settings that the server has sent. The mode of the tenant
 * decides both the authority and the place of the token cache, and everything else is the same for
 * both modes.
 */
import {
  type Configuration,
  createStandardPublicClientApplication,
  type ILoggerCallback,
  type IPublicClientApplication,
  LogLevel,
} from '@azure/msal-browser';
import type { AzureAdSettings } from '#app/api/settings/types';
import { environment } from '#app/core/config/environment';

export const createClient = (settings: AzureAdSettings): Promise<IPublicClientApplication> =>
  createStandardPublicClientApplication(clientConfiguration(settings));

export function clientConfiguration({
  instance = '',
  clientId = '',
  ...settings
}: AzureAdSettings): Configuration {
  const isBusiness = settings.authMode === 'B2B';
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
      onRedirectNavigate: leave,
    },
    cache: { cacheLocation: isBusiness ? 'localStorage' : 'sessionStorage' },
    system: {
      loggerOptions: environment.production
        ? {}
        : { logLevel: LogLevel.Verbose, loggerCallback: logToConsole, piiLoggingEnabled: false },
    },
  };
}

/** "Back" at the provider then leads to the page before, not into the same redirect again. */
function leave(url: string): false {
  // The replaced history entry is the one of this page; false keeps MSAL from navigating a second
  // time.
  location.replace(url);
  return false;
}

/**
 * Verbose and Trace messages end in console.debug.
 */
const logToConsole: ILoggerCallback = (level, message) => {
  if (level === LogLevel.Error) console.error(message);
  else if (level === LogLevel.Warning) console.warn(message);
  else if (level === LogLevel.Info) console.info(message);
  else console.debug(message);
};
