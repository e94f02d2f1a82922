/** Ends this page for a new one, so that nothing stays in memory of the outlet or side that is left. */
export function loadPage(document: Document, address: string): void {
  const { defaultView, location } = document;
  // Nobody may go on here meanwhile, nor on the way back, for which some browsers keep this page.
  document.querySelector('app-root')?.setAttribute('inert', '');
  defaultView?.addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
  // By then a page whose user gives up his changes no longer has the browser ask about them.
  setTimeout(() => location.assign(address));
}
