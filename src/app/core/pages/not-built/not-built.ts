import { Component } from '@angular/core';
import { CanActivateFn, Routes } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands in for a page that has a route but no screen yet. */
@Component({
  selector: 'kav-not-built',
  imports: [TranslatePipe],
  template: `<p class="message">{{ 'core.not-built' | translate }}</p>`,
})
export class NotBuilt {}

/** The guards of the page hold already. */
export const notBuilt = (...canActivate: CanActivateFn[]): Routes => [
  { path: '**', component: NotBuilt, canActivate },
];
