import { Component } from '@angular/core';
import { CanActivateFn, Routes } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands in for a page that has a route but no screen yet. */
@Component({
  selector: 'kav-not-built',
  imports: [TranslatePipe],
  template: `
    <div class="empty-state">
      <h1 class="empty-state__title">{{ 'core.not-built' | translate }}</h1>
    </div>
  `,
})
export class NotBuilt {}

/** The guards of the page hold already. */
export const notBuilt = (...canActivate: CanActivateFn[]): Routes => [
  { path: '**', component: NotBuilt, canActivate },
];
