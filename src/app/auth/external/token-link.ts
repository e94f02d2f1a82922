import { Location } from '@angular/common';
import { inject, Service, signal } from '@angular/core';
import { NavigationEnd, Params, PRIMARY_OUTLET, Router } from '@angular/router';
import { filter } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { isSignedIn } from '#app/core/session/signed-in';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { readJson } from '#app/core/storage/storage-service';

/** Messages lead to these with a token in the query. */
const pages = ['/external-authentication', '/account/activate', '/account/reset-password'];

/** In these areas the request that an invitation is about stands in the path. The page takes its place there. */
const requestPages: Partial<Record<string, string>> = {
  'child-contact-registration': '/child-contact-registration',
  'self-registration': '/self-registration/confirmation',
};

interface KeptLink {
  page: string;
  query: Params;
}

/**
 * What a link says beside the page that it opens. It leaves the address before the first request does: whoever sees
 * the address, the history or a log later must not find it there. It waits in the tab, so that a reload still works,
 * until it has served, its page is left, or somebody signs in.
 */
@Service()
export class TokenLink {
  private readonly router = inject(Router);
  private readonly hasBeenOvertaken = signal(false);

  /** Somebody has signed in in another tab since the link was opened, and may sit here now. */
  readonly isOvertaken = this.hasBeenOvertaken.asReadonly();

  constructor() {
    const location = inject(Location);
    const page = this.take(location.path());
    if (page) location.replaceState(page);
    const isLeft = () => this.read()?.page !== this.router.url.split('?')[0];
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd && isLeft()))
      .subscribe(() => this.forget());
    fromOtherTabs(StorageKey.bearerToken)
      .pipe(filter(({ oldValue, newValue }) => !oldValue && newValue !== null))
      .subscribe(() => this.end());
  }

  /** Gives the address of the page alone; null for an address that says nothing else. */
  take(address: string): string | null {
    const { queryParams, root } = this.router.parseUrl(address);
    const [area, request] = root.children[PRIMARY_OUTLET]?.segments ?? [];
    const [page = ''] = address.split('?');
    const requestPage = requestPages[area?.path ?? ''];
    if (request && requestPage && page !== requestPage) {
      this.keep(requestPage, { requestId: request.path, ...request.parameters });
      return requestPage;
    }
    if (address === page || !pages.includes(page)) return null;
    this.keep(page, queryParams);
    return page;
  }

  /** What the last link to this page said; null where none has led there. */
  queryOf(page: string): Params | null {
    const kept = this.read();
    return kept?.page === page ? kept.query : null;
  }

  /** Pages ask this before they set a password: a tab that was asleep has heard of nobody. */
  mayServe(): boolean {
    if (isSignedIn()) this.end();
    return !this.isOvertaken();
  }

  /** It has served. */
  forget(): void {
    sessionStorage.removeItem(StorageKey.tokenLink);
  }

  private end(): void {
    this.hasBeenOvertaken.set(true);
    this.forget();
  }

  private keep(page: string, query: Params): void {
    this.hasBeenOvertaken.set(false);
    sessionStorage.setItem(StorageKey.tokenLink, JSON.stringify({ page, query }));
  }

  private read(): KeptLink | null {
    return readJson(StorageKey.tokenLink, sessionStorage);
  }
}
