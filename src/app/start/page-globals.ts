import type { AppSettings } from '#app/api/settings/types';
import { environment } from '#app/core/config/environment';
import { FeatureName } from '#app/core/config/feature-name';

const environmentTypes: Partial<Record<AppSettings['environment'], string>> = { PROD: 'prod', ACC: 'acc' };

/** What the page's analytics scripts read; they know the client only by these names. */
export const pageGlobals = (
  { analytics, environment: name, features }: AppSettings,
  isVuzozeB2b: boolean,
) => ({
  environmentType: environmentTypes[name] ?? 'quality',
  darozScriptsPath: environment.darozScriptsPath,
  featureCookieWall: features.find((feature) => feature.name === FeatureName.CookieWall)?.isActive,
  AnalyticsSettings: analytics,
  isVuzozeB2b,
});
