interface ConsentManager {
  gateway?: { openModal?: () => void };
}

/** Opens the cookie settings of the tag manager, which brings them along under a name of the country's own. */
export function openConsentDialog(managerName: 'Privacy' | 'Bootstrapper'): void {
  const host = window as { Privacy?: ConsentManager; Bootstrapper?: ConsentManager };
  host[managerName]?.gateway?.openModal?.();
}
