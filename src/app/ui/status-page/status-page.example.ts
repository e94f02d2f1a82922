/*
 * Shows the status page with a button as its way on. The closing dot of `texts` lets `title`
 * follow directly.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from '#app/ui/button/button';
import { StatusPage } from './status-page';

@Component({
  selector: 'kav-status-page-example',
  imports: [ButtonComponent, StatusPage],
  template: `
    <kav-status-page texts="core.not-found.">
      <kav-button caption="Go to the home page" modifier="rounded common" />
    </kav-status-page>
  `,
})
export class StatusPageExample {}
