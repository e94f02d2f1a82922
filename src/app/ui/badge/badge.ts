import { Component, input } from '@angular/core';

/** A small number at a sign or a word. Nothing shows for 0. */
@Component({
  selector: 'kav-badge',
  template: `
    @if (count()) {
      <span [class]="'badge badge--' + look()">{{ count() }}</span>
    }
  `,
})
export class Badge {
  readonly count = input.required<number>();
  /** "order": what is in the cart. "news": on the dark bar. */
  readonly look = input<'order' | 'quiet' | 'news' | 'wrong'>('order');
}
