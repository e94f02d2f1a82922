/*
 * Draws a bordered button with an icon, a caption and a badge. It holds no state of its own: the
 * parent supplies the caption and the count, and a click goes back through an output that carries
 * no value.
 */
import { Component, input, output } from '@angular/core';
import { Badge } from '#app/ui/badge/badge';
import { Icon } from '#app/ui/icon/icon';

/** Opens the filters, and says how many are in force. */
@Component({
  selector: 'kav-badged-button',
  imports: [Badge, Icon],
  template: `
    <button class="button button--bordered" type="button" (click)="pressed.emit()">
      <span class="button__caption button__caption--with-icon">
        <kav-icon modifier="button__icon" name="filters" />
        <span>{{ caption() }}</span>
        <kav-badge look="quiet" [count]="count()" />
      </span>
    </button>
  `,
})
export class BadgedButton {
  readonly caption = input.required<string>();
  readonly count = input.required<number>();
  readonly pressed = output();
}
