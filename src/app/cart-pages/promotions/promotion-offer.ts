import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { selectCartId } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { ownedSignal } from '#app/core/session/owned';
import { selectSuggestedPromotions } from '#app/marketing/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Offers what would complete a promotion on the way to the cart or the checkout. */
@Service()
export class PromotionOffer {
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly suggestions = inject(Store).selectSignal(selectSuggestedPromotions);
  private readonly offered = ownedSignal(selectCartId, (): readonly string[] => []);

  readonly hasSome = computed(() => this.features.PromotionSuggestions && this.suggestions().length > 0);

  /** The dialog leads on, when there is one. */
  goTo(redirectUrl: string): void {
    if (!this.offer(redirectUrl)) void this.router.navigateByUrl(redirectUrl);
  }

  /** Asks once: who has said no to these quantities has said no. */
  offer(redirectUrl: string): boolean {
    if (!this.hasSome()) return false;
    const offers = this.suggestions().map(
      ({ promotion, products: [first] }) => `${promotion.id}:${first?.suggestedQuantity}`,
    );
    const offered = this.offered();
    if (offers.every((offer) => offered.includes(offer))) return false;
    this.offered.set(offers);
    this.modalService.toggleModal(ModalId.suggestedPromotions, true, { redirectUrl });
    return true;
  }
}
