import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { noReasons } from './chosen-reasons';
import { OwnWords } from './own-words';

/** Reasons to tick, and a place for another one. */
@Component({
  selector: 'kav-reason-fields',
  imports: [CheckboxComponent, OwnWords, TranslatePipe],
  template: `
    <fieldset class="stack stack--close">
      <legend>{{ legend() | translate }}</legend>
      @for (reason of reasons(); track reason) {
        <kav-checkbox [isChecked]="chosen().listed.includes(reason)" (statusChanged)="tick(reason, $event)">
          {{ reason }}
        </kav-checkbox>
      }
      <kav-checkbox [isChecked]="chosen().hasOther" (statusChanged)="tickOther($event)">
        {{ otherReason() | translate }}
      </kav-checkbox>
      @if (chosen().hasOther) {
        <kav-own-words
          [label]="placeholder() | translate"
          [text]="chosen().other"
          (textChange)="chosen.set({ listed: chosen().listed, hasOther: true, other: $event })"
        />
      }
    </fieldset>
  `,
})
export class ReasonFields {
  readonly reasons = input.required<readonly string[]>();
  /** Translation keys. */
  readonly legend = input.required<string>();
  readonly otherReason = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly chosen = model(noReasons);

  protected tick(reason: string, isTicked: boolean): void {
    const others = this.chosen().listed.filter((other) => other !== reason);
    this.chosen.set({ ...this.chosen(), listed: isTicked ? [...others, reason] : others });
  }

  protected tickOther(hasOther: boolean): void {
    this.chosen.set({ ...this.chosen(), hasOther });
  }
}
