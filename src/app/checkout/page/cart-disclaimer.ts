import { Component, inject } from '@angular/core';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { cartDisclaimer } from '#app/legal/index';

/** What Italian customers agree to with their order. Elsewhere it stands below the totals. */
@Component({
  selector: 'kav-cart-disclaimer',
  template: `
    @if (isItaly && text(); as text) {
      <div [innerHTML]="text"></div>
    }
  `,
})
export class CartDisclaimer {
  protected readonly isItaly = inject(ConfigurationService).getCurrentConfiguration() === 'IT';
  protected readonly text = cartDisclaimer();
}
