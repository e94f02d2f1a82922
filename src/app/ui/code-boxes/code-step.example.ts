/*
 * Shows the code step in both layouts: separate boxes with a note and a time, and one field
 * without them.
 */
import { Component } from '@angular/core';
import { CodeStep } from './code-step';

/**
 * 272 seconds read 04:32, and stay so because nothing lowers the number.
 */
@Component({
  selector: 'kav-code-step-example',
  imports: [CodeStep],
  template: `
    <kav-code-step caption="Verify" title="Enter your code" [secondsLeft]="272">
      <p sent>We have sent a code by text message to <bdi>*******56</bdi>.</p>
      <button class="button button--link" type="button">Send a new code</button>
    </kav-code-step>
    <kav-code-step caption="Next" inOne title="One field for all digits" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-10);
      max-inline-size: 24rem;
    }
  `,
})
export class CodeStepExample {}
