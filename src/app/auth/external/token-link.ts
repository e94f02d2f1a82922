import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Params, Router } from '@angular/router';
import { StorageKey } from '#app/core/config/storage-key';

/** Messages lead to these with a token in the query. */
const pages = ['/external-authentication', '/account/activate', '/account/reset-password'];

interface KeptLink {
  page: string;
  query: Params;
}

/**
 * The query of a link with a token. It leaves the address before the first request does: whoever sees the address,
 * the history or a log later must not find the token there. It waits in the tab, so that a reload still works.
 */
@Service()
export class TokenLink {
  constructor() {
    const location = inject(Location);
    const address = location.path();
    const [page = ''] = address.split('?');
    if (address === page || !pages.includes(page)) return;
    this.keep(page, inject(Router).parseUrl(address).queryParams);
    location.replaceState(page);
  }

  keep(page: string, query: Params): void {
    sessionStorage.setItem(StorageKey.tokenLink, JSON.stringify({ page, query }));
  }

  /** What the last link to this page said; null where none has led there. */
  queryOf(page: string): Params | null {
    const kept = JSON.parse(sessionStorage.getItem(StorageKey.tokenLink) ?? 'null') as KeptLink | null;
    return kept?.page === page ? kept.query : null;
  }

  /** It has served. */
  forget(): void {
    sessionStorage.removeItem(StorageKey.tokenLink);
  }
}
