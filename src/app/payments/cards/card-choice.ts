import { inject, Service } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { SavedCards } from './saved-cards';

/** Finds the card for the next order. False: the customer has not settled on one. */
@Service()
export class CardChoice {
  private readonly modalService = inject(ModalService);
  private readonly savedCards = inject(SavedCards);

  useCard(): Promise<boolean> {
    return this.savedCards.keepCurrent() ? Promise.resolve(true) : this.chooseOther();
  }

  /** Without saved ones, a new card takes the place of one that was entered for this order only. */
  async chooseOther(): Promise<boolean> {
    if (!this.savedCards.all().count) return this.enterNew();
    const answer = await this.modalService.ask(ModalId.savedCards);
    if (answer === 'new card') return this.enterNew();
    if (answer) this.savedCards.current.set(answer);
    return answer !== null && this.savedCards.keepCurrent();
  }

  /** With a new card the page loads anew, so whoever gets an answer has none. */
  private async enterNew(): Promise<boolean> {
    await this.modalService.ask(ModalId.digitalPaymentMethod);
    return false;
  }
}
