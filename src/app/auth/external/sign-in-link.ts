import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Params, Router } from '@angular/router';

const page = '/external-authentication';

/**
 * The query of a link that signs somebody in. It leaves the address before the first request does: whoever sees
 * the address, the history or a log later must not find the token there.
 */
@Service()
export class SignInLink {
  private query: Params = {};

  constructor() {
    const location = inject(Location);
    const address = location.path();
    if (!address.startsWith(`${page}?`)) return;
    this.query = inject(Router).parseUrl(address).queryParams;
    location.replaceState(page);
  }

  /** It serves once. */
  take(): Params {
    const { query } = this;
    this.query = {};
    return query;
  }
}
