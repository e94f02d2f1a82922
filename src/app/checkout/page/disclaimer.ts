/*
 * Shows the cart disclaimer as HTML, under the Italian configuration and only if the store
 * settings ask for it. The constructor calls the service, whose stream feeds a signal; the text is
 * computed from that signal and the settings.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { LegalAgreementService } from '#app/legal/index';

/** What Italian customers agree to with their order. Elsewhere it stands below the totals. */
@Component({
  selector: 'kav-disclaimer',
  template: `
    @if (text(); as text) {
      <div [innerHTML]="text"></div>
    }
  `,
})
export class Disclaimer {
  private readonly isItaly = inject(ConfigurationService).getCurrentConfiguration() === 'IT';
  private readonly legalAgreementService = inject(LegalAgreementService);
  /**
   * Field initialisers run before the constructor body, so the subscription already stands when
   * getCartDisclaimer is called.
   */
  private readonly disclaimer = toSignal(this.legalAgreementService.currentCartDisclaimer$);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  /**
   * Undefined while settings or disclaimer have yet to arrive, which keeps an empty div off the
   * page.
   */
  protected readonly text = computed(() =>
    this.isItaly && this.settings()?.showCartDisclaimer ? this.disclaimer()?.content : undefined,
  );

  constructor() {
    this.legalAgreementService.getCartDisclaimer();
  }
}
