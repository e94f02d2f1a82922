import { DOCUMENT, inject, Service } from '@angular/core';
import { Deployment } from '#app/core/config/deployment';
import { StorageKey } from '#app/core/config/storage-key';
import { keptCardToken } from '../cards/card-keys';
import { loadScript } from '#app/core/page-scripts/load-script';
import { readStored } from '../payment-methods';

interface CardClient {
  makeCardPayment(
    invoiceId: string,
    cardToken: string,
    options: { authorize_only: boolean },
    onSuccess: () => void,
    onError: (error: unknown) => void,
  ): void;
}

declare global {
  interface Window {
    /** The client of the card provider, which its own script brings. */
    ProcessOut?: new (projectId: string) => CardClient;
  }
}

/** Charges cards through the provider's own client. The card itself never passes through this one. */
@Service()
export class CardProvider {
  private readonly deployment = inject(Deployment);
  private readonly document = inject(DOCUMENT);

  /** Fails when the client does not arrive; without it no invoice should be opened. */
  async load(): Promise<void> {
    const view = this.document.defaultView;
    if (view?.ProcessOut) return;
    const { cardScript } = await this.deployment.read();
    await loadScript(this.document, cardScript);
    if (!view?.ProcessOut) throw new Error('The card provider is not there');
  }

  /** Reserves the amount of the invoice on the chosen card. Fails when the card is refused. */
  authorize(invoiceId: string): Promise<void> {
    return new Promise((resolve, reject) => {
      const Client = this.document.defaultView?.ProcessOut;
      const projectId = readStored<string>(StorageKey.popProjectId);
      const cardToken = keptCardToken();
      if (!Client || !projectId || !cardToken) throw new Error('No card to charge');
      new Client(projectId).makeCardPayment(
        invoiceId,
        cardToken,
        { authorize_only: true },
        () => resolve(),
        () => reject(new Error('The card was refused')),
      );
    });
  }
}
