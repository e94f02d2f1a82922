import { Component, input, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SelectComponent } from '#app/ui/select/select';
import { OwnWords } from './own-words';

/** One reason out of a list, whose last one asks for the user's own words. */
@Component({
  selector: 'kav-reason-pick',
  imports: [OwnWords, SelectComponent, TranslatePipe],
  template: `
    <kav-select
      [items]="reasons()"
      [label]="texts() + 'reasons.placeholder' | translate"
      [selected]="picked()"
      (optSelect)="pick($event)"
    />
    @if (picked() === other()) {
      <kav-own-words
        [label]="texts() + 'textarea-placeholder' | translate"
        [maxLength]="maxLength()"
        [(text)]="given"
      />
    }
  `,
  host: { class: 'stack stack--close' },
})
export class ReasonPick {
  readonly reasons = input.required<readonly string[]>();
  readonly other = input.required<string>();
  /** The beginning of all translation keys. */
  readonly texts = input.required<string>();
  /** Of the user's own words. */
  readonly maxLength = input<number>();
  /** Empty until there is one. */
  readonly given = model('');

  protected readonly picked = signal('');

  protected pick(reason: string): void {
    this.picked.set(reason);
    this.given.set(reason === this.other() ? '' : reason);
  }
}
