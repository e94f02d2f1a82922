import { Component } from '@angular/core';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { injectErrorSentences } from './inject-error-sentences';

/** Why the cart cannot be ordered yet, and what would help. */
@Component({
  selector: 'kav-cart-errors',
  imports: [Icon, MarkedText],
  template: `
    @for (line of lines(); track line.text) {
      <div
        class="alert"
        [class.alert--error]="line.icon === 'error'"
        [class.alert--warning]="line.icon === 'careful'"
      >
        <kav-icon class="alert__icon" [name]="line.icon" />
        <div class="alert__text">
          <kav-marked-text [text]="line.text" [values]="line.params" />
        </div>
      </div>
    }
  `,
  host: { role: 'status' },
})
export class CartErrors {
  protected readonly lines = injectErrorSentences();
}
