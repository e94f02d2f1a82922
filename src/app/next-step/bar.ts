/*
 * Lays out projected content next to a button, as the frame that the other bars fill. It decides
 * nothing itself: caption, icon and disabled state come in as inputs, and a press goes out for the
 * parent to act on.
 */
import { Component, input, output } from '@angular/core';
import { ButtonComponent } from '#app/ui/button/button';

/** A sum, or whatever stands between its tags, and the next step. */
@Component({
  selector: 'kav-bar',
  imports: [ButtonComponent],
  template: `
    <div class="order-total">
      <div class="order-total__sum"><ng-content /></div>
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="caption()"
        [disabled]="isDisabled()"
        [icon]="icon()"
        [pageName]="pageName()"
        (kavClick)="pressed.emit()"
      />
    </div>
  `,
})
export class Bar {
  readonly caption = input.required<string>();
  readonly icon = input<string>();
  readonly isDisabled = input(false);
  readonly pageName = input('');
  readonly pressed = output();
}
