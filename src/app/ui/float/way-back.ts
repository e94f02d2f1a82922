import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { first } from 'rxjs';

/** In the session storage, since the history outlives a reload: which of its entries is the spare one. */
const spareEntryKey = 'spare-history-entry';

/**
 * The browser's way back, and how to keep it from leaving the page. Browsers allow that once for each time that
 * somebody has touched the page, so nobody is trapped; older ones leave it as ever.
 *
 * No page can keep a step that leads out of the client. So the page with which the client was opened gets a second
 * entry in the history, the spare one, before something opens over it.
 */
@Service()
export class WayBack {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly navigation = (window as { navigation?: Navigation }).navigation;
  private holds = 0;

  constructor() {
    const { navigation } = this;
    if (!navigation) return;
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart && event.navigationTrigger === 'imperative')
        this.reuseSpareEntry();
    });
    navigation.addEventListener('currententrychange', ({ navigationType, from }) => {
      const isStepBack = navigationType === 'traverse' && from.index - 1 === navigation.currentEntry?.index;
      if (isStepBack && isSpare(from)) this.passFirstEntry(from.url);
    });
  }

  /** Whoever came by a link from outside would leave the client. A replaced page is none to go back to. */
  hasPageBefore(): boolean {
    const entry = this.navigation?.currentEntry;
    if (entry) return entry.index > (isSpare(entry) ? 1 : 0);
    const last = this.router.lastSuccessfulNavigation();
    return Boolean(last?.previousNavigation && !last.extras.replaceUrl);
  }

  /** Until the signal comes. `answer` tells whether the step back was meant for it. */
  hold(answer: () => boolean, signal: AbortSignal): void {
    const { navigation } = this;
    if (!navigation) return;
    const stay = (event: NavigateEvent) => {
      const { navigationType, destination, cancelable } = event;
      const isBack =
        navigationType === 'traverse' && destination.index < (navigation.currentEntry?.index ?? 0);
      if (isBack && cancelable && answer()) event.preventDefault();
    };
    this.holds++;
    this.addSpareEntry(navigation);
    navigation.addEventListener('navigate', stay, { signal });
    signal.addEventListener('abort', () => this.holds--);
  }

  private addSpareEntry(navigation: Navigation): void {
    const entries = navigation.entries();
    const index = navigation.currentEntry?.index ?? 0;
    const next = entries[index + 1];
    const hasWayForward = next && !isSpare(next);
    if (entries[index - 1]?.sameDocument || hasWayForward || !navigator.userActivation.hasBeenActive) return;
    const { href } = location;
    // To the router, the step back then leads to the page that it shows.
    this.location.replaceState(this.router.url, '', this.location.getState());
    history.pushState(history.state, '', href);
    sessionStorage.setItem(spareEntryKey, navigation.currentEntry?.key ?? '');
  }

  /** The next page takes its place, so that the way back has no step too many. */
  private reuseSpareEntry(): void {
    const next = this.router.currentNavigation();
    if (!next || !isSpare(this.navigation?.currentEntry)) return;
    next.extras.replaceUrl = true;
    sessionStorage.removeItem(spareEntryKey);
  }

  /** Nothing was open, so the step was meant to leave the client. Where no page came before, this one stays. */
  private passFirstEntry(url: string | null): void {
    const { onSameUrlNavigation } = this.router;
    this.router.onSameUrlNavigation = 'ignore';
    this.router.events.pipe(first()).subscribe(() => {
      this.router.onSameUrlNavigation = onSameUrlNavigation;
      history.replaceState(history.state, '', url);
      if (!this.holds) history.back();
    });
  }
}

function isSpare(entry: NavigationHistoryEntry | null | undefined): boolean {
  return Boolean(entry) && entry?.key === sessionStorage.getItem(spareEntryKey);
}
