import { DOCUMENT, inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { authUserLogout } from '#app/core/auth-state/actions';

/** While a page does not know for which outlet the server works, nobody may order there for another one. */
@Service()
export class PageLock {
  private readonly page = inject(DOCUMENT).querySelector('app-root');

  constructor() {
    inject(Actions)
      .pipe(ofType(authUserLogout))
      .subscribe(() => this.open());
  }

  close(): void {
    this.page?.setAttribute('inert', '');
  }

  open(): void {
    this.page?.removeAttribute('inert');
  }
}
