/*
 * Draws one alert for each sentence that injectErrorSentences finds, coloured by its icon: error
 * and careful have their own classes, others stay neutral. The status role lets screen readers
 * announce changes.
 */
import { Component } from '@angular/core';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { injectErrorSentences } from './inject-error-sentences';

/** Why the cart cannot be ordered yet, and what would help. */
@Component({
  selector: 'kav-cart-errors',
  imports: [Icon, MarkedText],
  template: `
    @for (sentence of sentences(); track sentence.text) {
      <div
        class="alert"
        [class.alert--error]="sentence.icon === 'error'"
        [class.alert--warning]="sentence.icon === 'careful'"
      >
        <kav-icon class="alert__icon" [name]="sentence.icon" />
        <div class="alert__text">
          <kav-marked-text [text]="sentence.text" [values]="sentence.params" />
        </div>
      </div>
    }
  `,
  host: { role: 'status' },
})
export class CartErrors {
  /**
   * A signal, so the list follows the cart by itself.
   */
  protected readonly sentences = injectErrorSentences();
}
