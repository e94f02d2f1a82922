// Shows the country's team how pages are used. Calls made before the script is there wait in a queue.
{
  const { hotJarSite } = window.outsideScripts ?? {};
  if (hotJarSite) {
    const version = 6;
    window._hjSettings = { hjid: hotJarSite, hjsv: version };
    window.hj ??= function () {
      (window.hj.q ??= []).push(arguments);
    };
    const src = `https://static.hotjar.com/c/hotjar-${hotJarSite}.js?sv=${version}`;
    document.head.append(Object.assign(document.createElement('script'), { src, async: true }));
  }
}
