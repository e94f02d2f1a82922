import { Component, inject, SecurityContext, signal } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { TranslatePipe } from '@ngx-translate/core';
import type { SavedCard } from '#app/api/payment-provider/types';
import { paymentProviderOperations } from '#app/api/payment-provider/operations';
import { Deployment } from '#app/core/config/deployment';
import { StorageKey } from '#app/core/config/storage-key';
import { webAddress } from '#app/core/navigation/web-address';
import { Icon } from '#app/ui/icon/icon';
import { readStored } from '../payment-methods';

/** The provider's own page takes the card, so its number never reaches this client. */
@Component({
  selector: 'kav-theme-nx-digital-payment',
  imports: [Icon, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'cart.summary-page.pay-with-card' | translate }}</h2>
    </header>
    <div class="modal__content">
      @if (hasFailed()) {
        <p role="alert">{{ 'payments.no-card-page' | translate }}</p>
      } @else if (address(); as address) {
        <iframe
          class="card-entry__page"
          id="processout"
          name="processout"
          title="Enter card details"
          [src]="address"
        ></iframe>
      }
      <p class="card-entry__promise">
        <kav-icon modifier="icon--s" name="locked" />
        {{ 'cart.summary-page.secure-text' | translate }}
      </p>
    </div>
  `,
  styles: `
    .card-entry__page {
      inline-size: 100%;
      block-size: 28rem;
      border: 0;
    }
    .card-entry__promise {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      font-size: var(--text-s);
    }
  `,
})
export class CardEntry {
  private readonly deployment = inject(Deployment);
  private readonly sanitizer = inject(DomSanitizer);

  protected readonly address = signal<SafeResourceUrl | null>(null);
  protected readonly hasFailed = signal(false);

  constructor() {
    void this.open();
  }

  private async open(): Promise<void> {
    const { cardPages } = await this.deployment.read();
    const pages = webAddress(cardPages, document.baseURI);
    const projectId = readStored<string>(StorageKey.popProjectId);
    if (!pages || !projectId) {
      this.hasFailed.set(true);
      return;
    }
    const address = tokenPage(pages.replace(/\/$/, ''), projectId);
    const safe = this.sanitizer.sanitize(SecurityContext.URL, address) ?? '';
    this.address.set(this.sanitizer.bypassSecurityTrustResourceUrl(safe));
  }
}

/** The provider reads the labels as they stand here, in English. */
function tokenPage(pages: string, projectId: string): string {
  const hasCards = Boolean(readStored<SavedCard[]>(StorageKey.customerToken)?.length);
  const parameters = {
    redirect_url: location.origin + paymentProviderOperations.cardTokenRedirector.path,
    button_color: '%23017C28',
    expiry_label: 'Expiration',
    cvc_label: 'Card security code',
    button_label: 'Confirm',
    cardholder_name_label: 'Card holder name',
    'checkform[0]': 'Save this card for future purchases',
    ...(hasCards && { 'checkform[1]': 'Use as my default card' }),
  };
  const query = Object.entries(parameters).map(([name, value]) => `${name}=${value}&`);
  return `${pages}/${encodeURIComponent(projectId)}/hosted-tokenisation?${query.join('')}`;
}
