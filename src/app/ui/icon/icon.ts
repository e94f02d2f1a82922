import { Component, input } from '@angular/core';

/**
 * A line icon in the colour of the text around it. Names are those of the files in assets/static/svg.
 * Decoration only: the control around it carries the words.
 */
@Component({
  selector: 'kav-icon',
  template: `<svg aria-hidden="true" [attr.class]="'icon ' + modifier()">
    <use [attr.href]="'/assets/static/icons.svg#' + name()" />
  </svg>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class Icon {
  readonly name = input.required<string>();
  /** Kit classes such as "icon--s" or "icon--flow" (points along the reading direction). */
  readonly modifier = input('');
}
