import { Component } from '@angular/core';
import { BackButton } from './back-button';

@Component({
  selector: 'kav-back-button-example',
  imports: [BackButton],
  template: `
    <kav-back-button />
    <kav-back-button showButtonOnly />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-6);
    }
  `,
})
export class BackButtonExample {}
