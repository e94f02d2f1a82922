/*
 * Renders an alert whose second line depends on the support settings in the store. With a
 * `contactSupportPhone` it is a `tel:` link around the translated description; without one it is a
 * general text.
 */
import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectSupport } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { Icon } from '#app/ui/icon/icon';

/** Says that the server has trouble, and whom to call for an order that cannot wait. */
@Component({
  selector: 'kav-theme-nx-server-error-handler',
  imports: [Icon, TranslatePipe],
  template: `
    <div class="servererror" role="alert">
      <kav-icon name="careful" />
      <p>
        <b class="servererror__error-title">{{ 'cart.errors.api-servererror-message-title' | translate }}</b>
        @if (support().contactSupportPhone; as phone) {
          <a class="servererror__error-description" [href]="'tel:' + phone">{{
            'cart.errors.api-servererror-message-description'
              | translate: { support_number: leftToRight(phone) }
          }}</a>
        } @else {
          {{ 'layout.server-trouble' | translate }}
        }
      </p>
    </div>
  `,
})
export class ServerError {
  /**
   * A template reaches only members of its class, so the imported function needs a field. It is
   * applied to the displayed number alone, while the link keeps the number as stored.
   */
  protected readonly leftToRight = leftToRight;
  protected readonly support = inject(Store).selectSignal(selectSupport);
}
