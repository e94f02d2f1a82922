import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands in for a page that has a route but no screen yet. */
@Component({
  selector: 'kav-not-built',
  imports: [TranslatePipe],
  template: `<p class="message">{{ 'core.not-built' | translate }}</p>`,
})
export class NotBuilt {}

export const notBuiltRoutes: Routes = [{ path: '**', component: NotBuilt }];
