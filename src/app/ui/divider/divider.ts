import { Component, input } from '@angular/core';
import { Modifiers, withModifiers } from '#app/ui/bem';

/** A line with a caption between two groups of a list. */
@Component({
  selector: 'kav-divider',
  template: `<div [class]="withModifiers('divider', modifier())">
    <span>{{ caption() }}</span>
  </div>`,
})
export class DividerComponent {
  readonly caption = input<string>();
  readonly modifier = input<Modifiers>();

  protected readonly withModifiers = withModifiers;
}
