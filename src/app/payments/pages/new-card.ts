import { Component, DOCUMENT, inject, signal } from '@angular/core';
import { ActivatedRoute, ParamMap, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { PopService } from '#app/api/payment-provider/client';
import { StorageKey } from '#app/core/config/storage-key';
import { Session } from '#app/core/session/session';
import { readStored } from '../payment-methods';

/**
 * Ends the entry of a card. The provider leads here inside the frame of the card dialog, and the page around it
 * loads anew to show the card. Anywhere else a link could plant somebody's card, so there it does nothing.
 */
@Component({
  selector: 'iframe-redirector',
  imports: [TranslatePipe],
  template: `<p role="status">{{ message() ?? ('cart.summary-page.redirector-text' | translate) }}</p>`,
})
export class NewCard {
  private readonly popService = inject(PopService);
  private readonly session = inject(Session);
  private readonly view = inject(DOCUMENT).defaultView;

  protected readonly message = signal<string | null>(null);

  constructor() {
    const router = inject(Router);
    const { queryParamMap } = inject(ActivatedRoute).snapshot;
    const holder = this.findHolder();
    const cardId = queryParamMap.get('card_id');
    if (holder && cardId && this.session.getToken()) void this.keep(cardId, queryParamMap, holder);
    else void router.navigateByUrl('/checkout');
  }

  /** The page around this one, if it is ours too. */
  private findHolder(): Window | null {
    const { view } = this;
    if (!view || view.parent === view) return null;
    try {
      return view.parent.location.origin === view.location.origin ? view.parent : null;
    } catch {
      return null;
    }
  }

  private async keep(cardId: string, answers: ParamMap, holder: Window): Promise<void> {
    localStorage.setItem(StorageKey.cardToken, cardId);
    localStorage.removeItem(StorageKey.defaultTokenId);
    localStorage.setItem(StorageKey.cardSelect, 'true');
    if (answers.get('save_card') === 'True' || answers.get('is_default') === 'True') {
      const isDefault = answers.get('is_default')?.toLowerCase() === 'true';
      const refusal = await this.save(cardId, isDefault);
      if (refusal !== null) {
        this.message.set(refusal);
        return;
      }
    }
    holder.location.reload();
  }

  /** The card can be used once even when nobody would save it. */
  private async save(cardId: string, isDefault: boolean): Promise<string | null> {
    const customerId = readStored<string>(StorageKey.customerId) ?? '';
    const body = { source: cardId };
    const request = this.popService.createCustomerToken({ customerId, isDefault, body });
    const answer = await firstValueFrom(request).catch(() => null);
    if (answer?.token?.id) localStorage.setItem(StorageKey.defaultTokenId, answer.token.id);
    return answer?.token ? null : (answer?.message ?? null);
  }
}
