// Tries out variants of pages. The page never hides for it: orders matter more than a variant that comes late.
{
  const { visualWebsiteAccount } = window.outsideScripts ?? {};
  if (visualWebsiteAccount && !window._vwo_code) {
    let isFinished = false;
    window._vwo_code = {
      use_existing_jquery: () => false,
      library_tolerance: () => 2500,
      finish: () => (isFinished = true),
      finished: () => isFinished,
    };
    const query = new URLSearchParams({ a: visualWebsiteAccount, u: location.origin + location.pathname });
    const src = `https://dev.visualwebsiteoptimizer.com/j.php?${query}`;
    document.head.append(Object.assign(document.createElement('script'), { src, async: true }));
  }
}
