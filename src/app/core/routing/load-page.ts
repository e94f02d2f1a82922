/** Ends this page for a new one, so that nothing stays in memory of the outlet or side that is left. */
export function loadPage(document: Document, address: string): void {
  renewOnReturn(document);
  // Nobody may go on here meanwhile.
  bar(document);
  // By then a page whose user gives up his changes no longer has the browser ask about them.
  setTimeout(() => document.location.assign(address));
}

/**
 * Browsers keep a page that was left in memory, and the way back brings it as it was. One that is outdated by then loads
 * anew.
 */
export function renewOnReturn(document: Document, isOutdated = () => true): void {
  const { defaultView, location } = document;
  defaultView?.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted || !isOutdated()) return;
    bar(document);
    // What it had to ask and to keep, it did when it was left. By now there may be something newer.
    for (const farewell of ['beforeunload', 'pagehide']) {
      defaultView.addEventListener(farewell, (event) => event.stopImmediatePropagation(), { capture: true });
    }
    location.reload();
  });
}

const bar = (document: Document) => document.querySelector('app-root')?.setAttribute('inert', '');
