import { DOCUMENT, inject, Service } from '@angular/core';
import { Deployment } from '#app/core/config/deployment';
import { StorageKey } from '#app/core/config/storage-key';
import { keptCardToken } from '../cards/card-keys';
import { loadScript } from '#app/core/page-scripts/load-script';
import { readJson } from '#app/core/storage/storage-service';

interface CardClient {
  makeCardPayment(
    invoiceId: string,
    cardToken: string,
    options: { authorize_only: boolean },
    onSuccess: () => void,
    onError: (error: { code?: string } | undefined) => void,
  ): void;
}

declare global {
  interface Window {
    /** The client of the card provider, which its own script brings. */
    ProcessOut?: new (projectId: string) => CardClient;
  }
}

type CardOutcome = 'authorized' | 'refused' | 'unknown';

/** Nobody has refused the card then, and it may be charged all the same. */
const isConnectionLost = (code = ''): boolean =>
  !navigator.onLine || /network|connection|time-?out|no-(answer|response)/i.test(code);

/** Charges cards through the provider's own client. The card itself never passes through this one. */
@Service()
export class CardProvider {
  private readonly deployment = inject(Deployment);
  private readonly document = inject(DOCUMENT);

  /** An error says that the provider's script has not arrived; without it no invoice should be opened. */
  async load(): Promise<void> {
    const view = this.document.defaultView;
    if (view?.ProcessOut) return;
    const { cardScript } = await this.deployment.read();
    await loadScript(this.document, cardScript);
    if (!view?.ProcessOut) throw new Error('The card provider is not there');
  }

  /** Reserves the amount of the invoice on the chosen card. */
  authorize(invoiceId: string): Promise<CardOutcome> {
    const Client = this.document.defaultView?.ProcessOut;
    const projectId = readJson<string>(StorageKey.popProjectId);
    const cardToken = keptCardToken();
    if (!Client || !projectId || !cardToken) return Promise.resolve('refused');
    const outcome = new Promise<CardOutcome>((resolve) => {
      new Client(projectId).makeCardPayment(
        invoiceId,
        cardToken,
        { authorize_only: true },
        () => resolve('authorized'),
        (error) => resolve(isConnectionLost(error?.code) ? 'unknown' : 'refused'),
      );
    });
    // The provider's client throws at what it does not even send.
    return outcome.catch(() => 'refused');
  }
}
