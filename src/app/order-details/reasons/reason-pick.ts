import { Component, computed, effect, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SelectComponent } from '#app/ui/select/select';
import { givenReasons, keepReasons } from './chosen-reasons';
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
    @if (chosen().hasOther) {
      <kav-own-words
        [label]="texts() + 'textarea-placeholder' | translate"
        [maxLength]="maxLength()"
        [text]="chosen().other"
        (textChange)="chosen.set({ listed: [], hasOther: true, other: $event })"
      />
    }
  `,
  host: { class: 'stack stack--close' },
})
export class ReasonPick {
  readonly orderId = input.required<string>();
  readonly reasons = input.required<readonly string[]>();
  readonly other = input.required<string>();
  /** The beginning of all translation keys. */
  readonly texts = input.required<string>();
  /** Of the user's own words. */
  readonly maxLength = input<number>();
  /** Empty until there is one. */
  readonly given = model('');

  protected readonly chosen = keepReasons(this.texts, this.orderId);
  private readonly counting = computed(() => givenReasons(this.chosen(), this.reasons()));
  protected readonly picked = computed(() =>
    this.chosen().hasOther ? this.other() : (this.counting().listed[0] ?? ''),
  );

  constructor() {
    effect(() => this.given.set(this.counting().listed[0] ?? this.counting().other));
  }

  protected pick(reason: string): void {
    const hasOther = reason === this.other();
    this.chosen.set({ listed: hasOther ? [] : [reason], hasOther, other: this.chosen().other });
  }
}
