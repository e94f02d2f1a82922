/*
 * Turns the customer's credit, outlet and settings into up to three sentences, and shows nothing
 * while the list is empty. One combined selector feeds a signal, and the sentences are worked out
 * again when its values change. Configuration, country rules and the feature are read once, when
 * the component is created.
 */
import { Component, computed, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { hasNoCreditLimit, selectCredit } from '#app/cart-pages/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import {
  selectOnline,
  selectSettingsData,
  selectStoreSettings,
  selectSupportPhone,
} from '#app/core/settings/selectors';

const selectSituation = createSelector({
  credit: selectCredit,
  outlet: selectContactOutlet,
  appSettings: selectSettingsData,
  settings: selectStoreSettings,
  phone: selectSupportPhone,
  isOnline: selectOnline,
});

/** Tells who orders for more than his credit. The order goes out all the same. */
@Component({
  selector: 'kav-credit-warning',
  imports: [TranslatePipe],
  template: `
    @if (sentences().length) {
      <p class="order-total__obstacle" role="status">
        @for (sentence of sentences(); track sentence.text) {
          <span>{{ sentence.text | translate: sentence.parameters }}</span>
        }
      </p>
    }
  `,
})
export class CreditWarning {
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly namesHelpline = injectCountryRules().namesHelplineForCredit;
  private readonly isChecked = inject(FeaturesService).OutletCreditLimit;
  private readonly situation = inject(Store).selectSignal(selectSituation);

  protected readonly sentences = computed(() => {
    const { credit, outlet, appSettings, settings, phone, isOnline } = this.situation();
    // Without a credit amount for the debtor there is nothing to exceed, so an unknown credit
    // gives no warning. A balance of 0 is still within the credit; -1 is not.
    if (!this.isChecked || credit.debtor?.creditAmount === undefined || credit.balance >= 0) return [];
    const hasNoLimit = hasNoCreditLimit(this.configuration, credit.limit);
    // Governs the first two sentences only. The last one hangs on the connection and a setting of
    // its own, so it can stand alone, even for a blocked or cash outlet.
    const isTold = settings?.showCreditLimit && !outlet?.isCashOutlet && !outlet?.isBlocked && !hasNoLimit;
    const hasHelpline = this.namesHelpline && phone !== '';
    // The order here is the order on the page, and the template tracks by text, so no key may
    // occur twice.
    return [
      ...(isTold ? [{ text: 'cart.summary-page.credit-info', parameters: {} }] : []),
      ...(isTold && hasHelpline
        ? [{ text: 'cart.summary-page.credit-info1', parameters: { phoneNumber: phone } }]
        : []),
      ...(isOnline && appSettings.displayCreditInformationBasedOnCreditTerms
        ? [{ text: 'cart.errors.remaining-balance', parameters: {} }]
        : []),
    ];
  });
}
