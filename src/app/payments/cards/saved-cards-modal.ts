/*
 * Lets the customer pick a saved card, ask for a new one, or manage the saved ones by setting a
 * default or deleting. A choice closes the modal and becomes the answer for whoever asked through
 * the modal service. Managing stays inside the modal: both changes run through the same private
 * method, which shows the waiting state and returns to the list on success.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, Observable } from 'rxjs';
import type { SavedCard } from '#app/api/payment-provider/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { leftToRight } from '#app/core/text/string-helpers';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CardSign } from './card-sign';
import { SavedCards } from './saved-cards';

/** Chooses a card for this order, and keeps the outlet's cards in order: one view after the other. */
@Component({
  selector: 'kav-saved-cards-modal',
  imports: [ButtonComponent, CardSign, Icon, MarkedText, TranslatePipe],
  templateUrl: './saved-cards-modal.html',
  styleUrl: './saved-cards-modal.css',
})
export class SavedCardsModal {
  private readonly alertService = inject(AlertService);
  private readonly modalService = inject(ModalService);
  private readonly savedCards = inject(SavedCards);

  protected readonly cards = computed(() => this.savedCards.all().tokens);
  /**
   * The card whose view is open; null stands for the list.
   */
  protected readonly managed = signal<SavedCard | null>(null);
  protected readonly isDeleting = signal(false);
  protected readonly isWaiting = signal(false);

  protected readonly nameOf = ({ card }: SavedCard) => leftToRight(`${card.scheme} *${card.last_4_digits}`);

  /**
   * CardChoice waits for this answer: "new card" leads it to the card entry, and a saved card
   * becomes the current one.
   */
  protected choose(answer: SavedCard | 'new card'): void {
    this.modalService.toggleModal(ModalId.savedCards, false, answer);
  }

  protected makeDefault(card: SavedCard): void {
    this.change(this.savedCards.makeDefault(card));
  }

  protected remove(card: SavedCard): void {
    this.change(this.savedCards.remove(card));
  }

  /**
   * Both are reset together, or the next card to be managed would open with the question about
   * deleting.
   */
  protected backToList(): void {
    this.managed.set(null);
    this.isDeleting.set(false);
  }

  /**
   * Waiting ends with success and failure alike. After a failure the view stays open for another
   * try, and the empty error handler keeps the error from being reported as unhandled.
   */
  private change(change: Observable<unknown>): void {
    this.isWaiting.set(true);
    change
      .pipe(
        tellFailure(this.alertService),
        finalize(() => this.isWaiting.set(false)),
      )
      .subscribe({ next: () => this.backToList(), error: () => undefined });
  }
}
