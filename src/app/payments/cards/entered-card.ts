import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PopService } from '#app/api/payment-provider/client';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/** Takes over a card from the provider's page, which knows it under this id. */
@Service()
export class EnteredCard {
  private readonly popService = inject(PopService);

  /** Answers with the provider's reason when he refuses to save the card, else with nothing. */
  async keep(cardId: string, saving: { isDefault: boolean } | null): Promise<string | null> {
    localStorage.setItem(StorageKey.cardToken, cardId);
    localStorage.removeItem(StorageKey.defaultTokenId);
    localStorage.setItem(StorageKey.cardSelect, 'true');
    return saving && this.save(cardId, saving.isDefault);
  }

  /** The card can be used once even when nobody answers. */
  private async save(cardId: string, isDefault: boolean): Promise<string | null> {
    const customerId = readJson<string>(StorageKey.customerId) ?? '';
    const body = { source: cardId };
    const request = this.popService.createCustomerToken({ customerId, isDefault, body });
    const answer = await firstValueFrom(request).catch(() => null);
    if (answer?.token?.id) localStorage.setItem(StorageKey.defaultTokenId, answer.token.id);
    return answer?.token ? null : (answer?.message ?? null);
  }
}
