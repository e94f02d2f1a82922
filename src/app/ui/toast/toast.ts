import { booleanAttribute, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

/** Confirms something whose place on the page has gone. It stays until it is closed or replaced. */
@Component({
  selector: 'kav-toast',
  imports: [Icon, TranslatePipe],
  template: `
    <!-- The region is always there, so that screen readers hear a text that arrives. -->
    <div role="status">
      @if (message(); as message) {
        <div class="note note--save" [class.note--inline]="inline()">
          <kav-icon modifier="note__icon" name="check" />
          <span class="note__text">{{ message | translate }}</span>
          <button
            class="note__close"
            type="button"
            [attr.aria-label]="'ui.modal.close' | translate"
            (click)="closed.emit()"
          >
            <kav-icon name="close" />
          </button>
        </div>
      }
    </div>
  `,
})
export class Toast {
  /** A text, or its translation key. */
  readonly message = input<string | null>();
  /** The message stands where it is placed instead of floating under the header. */
  readonly inline = input(false, { transform: booleanAttribute });
  readonly closed = output();
}
