import { Component, input, model } from '@angular/core';

/** A few lines in the customer's own words. */
@Component({
  selector: 'kav-own-words',
  template: `
    <span class="input input__wrapper">
      <textarea
        #words
        class="input__field"
        rows="3"
        [attr.aria-label]="label()"
        [attr.maxlength]="maxLength()"
        [placeholder]="label()"
        [value]="text()"
        (input)="text.set(words.value)"
      ></textarea>
    </span>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class OwnWords {
  readonly label = input.required<string>();
  readonly maxLength = input<number>();
  readonly text = model('');
}
