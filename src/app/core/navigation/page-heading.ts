import { DOCUMENT, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { pathOf } from '#app/core/routing/path-of';

const headingOf = (document: Document) => document.querySelector<HTMLElement>('app-root h1');

/** Brings keyboard and screen reader to the beginning of the page. */
export function focusHeading(document: Document): void {
  const heading = headingOf(document);
  if (!heading) return;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}

/** The heading has the focus in place of a control that is gone. */
export function isFocusLost(document: Document): boolean {
  return [document.body, headingOf(document)].includes(document.activeElement as HTMLElement);
}

/** For whoever worked with a control that is gone, where nothing took its place. */
export function focusIfLost(document: Document): void {
  if (document.activeElement === document.body) focusHeading(document);
}

/** Names the window after the heading of the page, and puts the focus on it when another page has opened. */
export function followHeadings(): void {
  const document = inject(DOCUMENT);
  const router = inject(Router);
  const title = inject(Title);
  const appTitle = inject(ConfigurationService).getAppTitle();
  let path = pathOf(router.url);
  /** Where the focus stood when the page changed, until the new page has its heading. */
  let left: Element | null = null;

  const follow = () => {
    const text = headingOf(document)?.textContent.trim();
    title.setTitle(text ? `${text} – ${appTitle}` : appTitle);
    if (!text || !left) return;
    // Who has gone on by then, or was led to a field, stays there.
    const hasStayed = [left, document.body].includes(document.activeElement ?? document.body);
    left = null;
    if (hasStayed) focusHeading(document);
  };

  router.events.pipe(filter((event) => event instanceof NavigationEnd)).subscribe(({ urlAfterRedirects }) => {
    if (pathOf(urlAfterRedirects) === path) return;
    path = pathOf(urlAfterRedirects);
    left = document.activeElement ?? document.body;
    follow();
  });
  const root = document.querySelector('app-root');
  if (root) {
    new MutationObserver(follow).observe(root, { childList: true, characterData: true, subtree: true });
  }
  follow();
}
