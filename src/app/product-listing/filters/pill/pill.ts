/*
 * Draws a button that shows the state it is given and emits selected on a click. It does not
 * change active itself, so the parent has to pass the new value back.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import { Icon } from '#app/ui/icon/icon';

/** Switches one filter, or opens a list of them. Its caption stands between its tags. */
@Component({
  selector: 'kav-pill',
  imports: [Icon],
  template: `
    <button
      class="pill"
      type="button"
      [attr.aria-haspopup]="opensList() ? 'dialog' : null"
      [attr.aria-pressed]="opensList() ? null : active()"
      [class.pill--active]="active()"
      (click)="selected.emit()"
    >
      @if (icon(); as icon) {
        <kav-icon [name]="icon" />
      }
      <ng-content />
      @if (opensList()) {
        <kav-icon name="arrow-down" />
      } @else if (active()) {
        <kav-icon
          data-tracking='{"data_interaction":"icon_click","button_text":"X","name":"modal"}'
          name="close"
        />
      }
    </button>
  `,
})
export class Pill {
  readonly active = input.required<boolean>();
  readonly icon = input<string>();
  /**
   * Decides between two roles: a list pill announces a dialog and gets an arrow, a switch
   * announces whether it is pressed and gets a cross while active.
   */
  readonly opensList = input(false, { transform: booleanAttribute });
  readonly selected = output();
}
