/*
 * Shows kav-button in its main, bordered and reject looks, then disabled, then with an icon on the
 * left. Each sets buttonType to "button", since the default would submit a form placed around the
 * example.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from './button';

@Component({
  selector: 'kav-button-example',
  imports: [ButtonComponent],
  template: `
    <kav-button buttonType="button" caption="Checkout" modifier="rounded common" />
    <kav-button buttonType="button" caption="Back to the list" modifier="rounded bordered" />
    <kav-button buttonType="button" caption="Reject the order" modifier="rounded reject" />
    <kav-button buttonType="button" caption="Not yet" modifier="rounded common" [disabled]="true" />
    <kav-button
      buttonType="button"
      caption="Download"
      icon="download"
      modifier="rounded bordered"
      [iconLeft]="true"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-4);
    }
  `,
})
export class ButtonExample {}
