import { Component, input } from '@angular/core';

/** Counts the characters of a text under its field: 12/250. */
@Component({
  selector: 'kav-string-length-informer',
  template: `<span class="counter"
    >{{ value()?.length ?? 0 }}<b>/{{ maxLength() }}</b></span
  >`,
})
export class StringLengthInformerComponent {
  readonly value = input<string | null>();
  readonly maxLength = input.required<number>();
}
