import { Component, DOCUMENT, inject, signal } from '@angular/core';
import { ActivatedRoute, ParamMap, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Session } from '#app/core/session/session';
import { EnteredCard } from '../cards/entered-card';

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
  private readonly enteredCard = inject(EnteredCard);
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
    const isWanted = (answer: string) => answers.get(answer) === 'True';
    const isDefault = answers.get('is_default')?.toLowerCase() === 'true';
    const isToBeSaved = isWanted('save_card') || isWanted('is_default');
    const refusal = await this.enteredCard.keep(cardId, isToBeSaved ? { isDefault } : null);
    if (refusal === null) holder.location.reload();
    else this.message.set(refusal);
  }
}
