import { Component } from '@angular/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { cartDisclaimer } from '#app/legal/index';

/** What customers agree to with their order. Most countries show it below the totals. */
@Component({
  selector: 'kav-cart-disclaimer',
  template: `
    @if (isShown && text(); as text) {
      <div [innerHTML]="text"></div>
    }
  `,
})
export class CartDisclaimer {
  protected readonly isShown = injectCountryRules().putsDisclaimerBesideOrder;
  protected readonly text = cartDisclaimer();
}
