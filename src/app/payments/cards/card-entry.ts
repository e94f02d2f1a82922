/*
 * Shows the payment provider's card form in an iframe, whose address is put together from the
 * deployment's configuration, a stored project id and translated labels. The constructor starts
 * this asynchronously, and it ends in one of two signals: the address, or the failure that shows a
 * message instead of the frame. The saved cards only decide whether the form offers a second
 * checkbox. After the form, the provider leads to the redirect path that is passed along in the
 * query.
 */
import { Component, inject, SecurityContext, signal } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { paymentProviderOperations } from '#app/api/payment-provider/operations';
import { Deployment } from '#app/core/config/deployment';
import { StorageKey } from '#app/core/config/storage-key';
import { webAddress } from '#app/core/navigation/web-address';
import { readJson } from '#app/core/storage/storage-service';
import { Icon } from '#app/ui/icon/icon';
import { SavedCards } from './saved-cards';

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
          [title]="'payments.card-entry.page' | translate"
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
  private readonly savedCards = inject(SavedCards);
  private readonly translateService = inject(TranslateService);

  /**
   * Null until open() is done. With hasFailed still false, the template shows neither frame nor
   * message in the meantime.
   */
  protected readonly address = signal<SafeResourceUrl | null>(null);
  protected readonly hasFailed = signal(false);

  constructor() {
    // A constructor cannot wait, so the promise is dropped on purpose and the signals carry the
    // result.
    void this.open();
  }

  private async open(): Promise<void> {
    const { cardPages } = await this.deployment.read();
    // Resolved against the base address of the document, so the configuration may also hold a
    // relative path.
    const pages = webAddress(cardPages, document.baseURI);
    const projectId = readJson<string>(StorageKey.popProjectId);
    // Without the pages or the project id no address can be built, so the message takes the place
    // of the frame.
    if (!pages || !projectId) {
      this.hasFailed.set(true);
      return;
    }
    // One slash at the end is cut off, since tokenPage() adds its own: "pages/" and "pages" lead
    // to the same address.
    const address = this.tokenPage(pages.replace(/\/$/, ''), projectId);
    // Angular takes only a trusted resource URL as the source of an iframe, and the bypass below
    // skips its checks. Sanitizing as a URL before that still disables schemes such as
    // javascript:.
    const safe = this.sanitizer.sanitize(SecurityContext.URL, address) ?? '';
    this.address.set(this.sanitizer.bypassSecurityTrustResourceUrl(safe));
  }

  /** The provider's page shows the labels as they stand here. */
  private tokenPage(pages: string, projectId: string): string {
    // The checkbox for the default card is only offered when there are saved cards already.
    const hasCards = this.savedCards.all().count > 0;
    // Encoded here because the query is joined as plain text. A translation with "&" or a space
    // would otherwise break the parameters apart.
    const label = (key: string) =>
      encodeURIComponent(this.translateService.instant(`payments.card-entry.${key}`) as string);
    const parameters = {
      redirect_url: location.origin + paymentProviderOperations.cardTokenRedirector.path,
      button_color: '%23017C28',
      expiry_label: label('expiration'),
      cvc_label: label('security-code'),
      button_label: label('confirm'),
      cardholder_name_label: label('holder'),
      'checkform[0]': label('save'),
      ...(hasCards && { 'checkform[1]': label('default') }),
    };
    // Each pair brings its own "&", so the pieces are joined with nothing between them and the
    // query ends with one.
    const query = Object.entries(parameters).map(([name, value]) => `${name}=${value}&`);
    return `${pages}/${encodeURIComponent(projectId)}/hosted-tokenisation?${query.join('')}`;
  }
}
