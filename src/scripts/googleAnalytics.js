// Loads the tag manager and what belongs to it, in the order in which it expects them.
{
  const { AnalyticsSettings, darozScriptsPath, environmentType, featureCookieWall } = window;
  const { tagManager, optimize } = window.outsideScripts ?? {};
  const bootstrap = (path) => tagManager && `https://${tagManager}/${path}/Bootstrap.js`;

  const sources = [
    bootstrap(`brevanto-b2b/${AnalyticsSettings.googleAnalyticsEnvironment}`),
    featureCookieWall && bootstrap(`brevanto/${darozScriptsPath}${environmentType}`),
    '/scripts/ensighten.js',
    optimize && `https://${optimize}?id=${encodeURIComponent(AnalyticsSettings.googleAnalyticsTagManagerId)}`,
  ];
  for (const src of sources.filter(Boolean)) {
    document.head.append(Object.assign(document.createElement('script'), { src, async: true }));
  }
}
