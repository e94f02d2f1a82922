import { Component } from '@angular/core';
import { CanActivateFn, RouterLink, Routes } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands in for a page that has a route but no screen yet. */
@Component({
  selector: 'kav-not-built',
  imports: [RouterLink, TranslatePipe],
  template: `
    <div class="empty-state">
      <h1 class="empty-state__title">{{ 'core.not-built' | translate }}</h1>
      <a class="empty-state__action button button--rounded button--common" routerLink="/">
        <span class="button__caption">{{ 'core.not-found.button' | translate }}</span>
      </a>
    </div>
  `,
})
export class NotBuilt {}

/** The guards of the page hold already. */
export const notBuilt = (...canActivate: CanActivateFn[]): Routes => [
  { path: '**', component: NotBuilt, canActivate },
];
