/*
 * Shows which products lack a few pieces for a promotion's reward, lets the user pick among them
 * and then leads on to where they were going. The suggestions are taken once at construction and
 * the picks live in a signal, so the cart stays untouched until the picks are applied. Applying
 * and closing both end in the same step, which shuts the dialog and navigates.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { LineItem } from '#app/api/carts/types';
import { selectWantedLines } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { AnalyticService } from '#app/core/analytics/index';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { asScreensCount } from '#app/core/quantity/units';
import { selectSuggestedPromotions, type SuggestedPromotion } from '#app/marketing/index';
import { injectPackageCounts } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

type Suggestion = SuggestedPromotion['products'][number];

/** What a few more products would earn. Whoever takes some has them in the cart before the way goes on. */
@Component({
  selector: 'kav-promo-modal',
  imports: [ButtonComponent, Icon, MarkedText, TranslatePipe],
  templateUrl: './promo-modal.html',
  styleUrl: './promo-modal.css',
})
export class PromoModal implements ClosingContent {
  private readonly analyticService = inject(AnalyticService);
  private readonly modalService = inject(ModalService);
  private readonly productService = inject(ProductService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly amountOf = injectPackageCounts();
  private readonly countsPackages = this.store.selectSignal(selectCountsPackages);
  private readonly lines = this.store.selectSignal(selectWantedLines);
  /** As they were at the opening: a change that arrives meanwhile must not take the list away. */
  private readonly promotions = this.store.selectSignal(selectSuggestedPromotions)();

  /** Where the user was going. */
  readonly redirectUrl = input.required<string>();

  /**
   * A promotion of several products gives one entry for each. The entries are compared by identity
   * when picked or dropped, so they must stay the same objects while the dialog is open.
   */
  protected readonly suggestions = this.promotions.flatMap(({ products }) => products);
  protected readonly picked = signal<readonly Suggestion[]>([]);
  protected readonly hasChanges = computed(() => this.picked().length > 0);

  constructor() {
    this.analyticService.sendSuggestionPromoViewEventInfo(this.promotions);
  }

  /**
   * The cross declines the offer but not the journey: the user still arrives at redirectUrl.
   */
  closeRequested(): void {
    this.close('cross close');
  }

  protected close(label: string): void {
    this.analyticService.selectingClosePromo(label);
    this.goOn();
  }

  protected pick(suggestion: Suggestion, label: string): void {
    // Taken out before it is appended, so a suggestion picked twice is held once and its quantity
    // is added once.
    this.picked.update((picked) => [...picked.filter((other) => other !== suggestion), suggestion]);
    this.analyticService.selectingUpdateMorePromo(suggestion.product, label);
  }

  protected drop(suggestion: Suggestion, label: string): void {
    this.picked.update((picked) => picked.filter((other) => other !== suggestion));
    this.analyticService.selectingUpdateMorePromo(suggestion.product, label);
  }

  protected pickAll(): void {
    for (const suggestion of this.suggestions) this.pick(suggestion, 'add all');
  }

  protected dropAll(): void {
    // Each drop sets a new array instead of changing the old one, so this loop still runs over all
    // that were picked at its start.
    for (const suggestion of this.picked()) this.drop(suggestion, 'remove all');
  }

  protected apply(): void {
    // Reports the promotions that were offered, whichever of their products were picked.
    this.analyticService.sendAddCartSuggestionEventInfo(this.promotions);
    for (const { product, suggestedQuantity } of this.picked()) {
      // Gifts do not count towards a step, so a gift line of the same product must not take the
      // quantity.
      const lines = this.lines().filter(
        ({ isGift, productId }) => !isGift && productId === product.productId,
      );
      // An uploaded cart has a line for each purchase order.
      const lacking = lines.find(({ quantity }) => (quantity + suggestedQuantity) % product.quantity === 0);
      // For a step of 6 with lines of 12 and 4, 2 are suggested: 12 + 2 leaves a remainder, 4 + 2
      // does not, so the second line is filled. With lines of 4 and 4 the suggested 4 complete
      // neither alone, and the first line takes them. A product without an ordinary line is passed
      // over.
      const line = lacking ?? lines[0];
      if (line) {
        this.productService.setQuantity(line as LineItem, line.quantity + suggestedQuantity);
      }
    }
    this.goOn();
  }

  protected packagesOf({ product, suggestedQuantity }: Suggestion): number {
    return this.inPackages(suggestedQuantity, product.conditionProduct?.packageSize);
  }

  /**
   * Values for the placeholders of the translated text. The gift is counted by its own package
   * size, which may differ from that of the product to buy, and without a reward name the
   * product's own name is shown.
   */
  protected describe(suggestion: Suggestion): Record<string, string | number> {
    const {
      name,
      packageType,
      rewardProduct,
      rewardProductName,
      rewardProductQuantity = 0,
    } = suggestion.product;
    return {
      amount: this.amountOf(this.packagesOf(suggestion), packageType),
      product: name,
      promoAmount: this.inPackages(rewardProductQuantity, rewardProduct?.packageSize),
      promoProduct: rewardProductName ?? name,
    };
  }

  /**
   * Reads the setting as a signal, so amounts in the template follow when it changes.
   */
  private inPackages(quantity: number, packageSize?: number): number {
    return asScreensCount(quantity, packageSize, this.countsPackages());
  }

  /**
   * Reached after declining as well as after applying, so any work on the cart has to be started
   * before it.
   */
  private goOn(): void {
    this.modalService.toggleModal(ModalId.suggestedPromotions, false);
    void this.router.navigateByUrl(this.redirectUrl());
  }
}
