/*
 * Shows the form controls together, each with a sample value or state. The text fields are bound
 * with `ngModel`, the select and the checkbox with two-way bindings of their own, and the radio
 * buttons with a checked state and an event. Signals of the class hold what the controls write, so
 * a change shows wherever the same signal is read.
 */
import { Component, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { InputComponent } from '#app/ui/input/input';
import { RadioComponent } from '#app/ui/radio/radio';
import { SelectComponent } from '#app/ui/select/select';
import { StringLengthInformerComponent } from '#app/ui/string-length-informer/string-length-informer';
import { SwitchComponent } from '#app/ui/switch/switch';

@Component({
  selector: 'kav-forms-example',
  imports: [
    CheckboxComponent,
    FormsModule,
    InputComponent,
    RadioComponent,
    SelectComponent,
    StringLengthInformerComponent,
    SwitchComponent,
  ],
  template: `
    <kav-input caption="Name of the bar" hint="As it stands over the door" name="name" [(ngModel)]="name" />
    <kav-string-length-informer [maxLength]="40" [value]="name()" />
    <kav-input caption="Email" name="email" required [isSubmitted]="true" [(ngModel)]="email" />
    <kav-input caption="Customer number" name="number" readonly [ngModel]="'000 412'" />
    <kav-select label="Language" [items]="languages" [(selected)]="language" />
    <kav-checkbox [(isChecked)]="isAgreed">I have read the terms</kav-checkbox>
    <div role="radiogroup" aria-label="Delivery">
      @for (way of ways; track way) {
        <label kavRadio name="delivery" [checked]="way === chosenWay()" (chosen)="chosenWay.set(way)">{{
          way
        }}</label>
      }
      <label kavRadio disabled name="delivery">By boat</label>
    </div>
    <kav-switch label="Email me about my orders" [value]="true" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
    [role='radiogroup'] {
      display: flex;
      gap: var(--space-4);
    }
  `,
})
export class FormsExample {
  /**
   * Shared by the first field and the length informer, which therefore follows the typing: 15
   * characters of 40 at the start.
   */
  protected readonly name = signal('The Golden Cask');
  /**
   * Empty in a required field whose `isSubmitted` is fixed to true, so its error shows without
   * anything being sent.
   */
  protected readonly email = signal('');
  protected readonly languages = ['English', 'Čeština', 'العربية'];
  protected readonly language = signal<string | null | undefined>('English');
  protected readonly ways = ['To the bar', 'Pick up'];
  /**
   * Equals the second of `ways`, so that button starts checked. A text that is not among them
   * would leave none checked.
   */
  protected readonly chosenWay = signal('Pick up');
  protected readonly isAgreed = signal(true);
}
