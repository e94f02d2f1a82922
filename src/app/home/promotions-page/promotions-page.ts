import { afterRenderEffect, Component, DOCUMENT, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Product } from '#app/api/catalog/types';
import { CartSidebar } from '#app/cart-pages/index';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import {
  promotionsPendingFromCenter,
  selectPromotionsPending,
  selectStorefrontPromotions,
} from '#app/marketing/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { Question } from '#app/ui/modals/question/question';
import { ProductDialog } from '../product-dialog';
import { PromotionCard } from './promotion-card';
import { SetOrders } from './set-orders';

/** What is on offer at the chosen fulfilment centre. A code in the address leads to one of the offers. */
@Component({
  selector: 'kav-promotions',
  imports: [
    BackButton,
    BasePage,
    CartSidebar,
    ModalComponent,
    PageContent,
    PageSidebar,
    ProductDialog,
    PromotionCard,
    Question,
    TranslatePipe,
  ],
  providers: [SetOrders],
  template: `
    <kav-base-page>
      <kav-back-button fromHistory="true" />
      <kav-content>
        <h1>{{ 'marketing.promotions.title' | translate }}</h1>
        <div class="promotions">
          @for (promotion of promotions(); track promotion.id) {
            <kav-promotion-card
              [id]="promotion.code"
              [promotion]="promotion"
              (openProduct)="open($event, promotion.isSet)"
            />
          } @empty {
            @if (isPending()) {
              <div class="skeleton"></div>
            } @else {
              <p>{{ 'marketing.promotions.empty' | translate }}</p>
            }
          }
        </div>
      </kav-content>
      <kav-sidebar><kav-cart-sidebar /></kav-sidebar>
    </kav-base-page>
    <kav-product-dialog [(product)]="product" [isSet]="isSetProduct()" />
    @if (sets.question()) {
      <kav-modal [showModal]="true" (toggleModal)="sets.answer(false)">
        <kav-question
          cancel="shared.modals.buttons.cancel"
          confirm="shared.modals.buttons.confirm"
          pageName="Promotions"
          text="shared.cart-sidebar.clear-cart-confirmation-modal-consignment.content"
          title="shared.cart-sidebar.clear-cart-confirmation-modal-consignment.title"
          (answered)="sets.answer($event)"
        />
      </kav-modal>
    }
  `,
  styles: `
    .promotions {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-8);
      margin-block-start: var(--space-4);
    }
    kav-promotion-card {
      scroll-margin-block-start: calc(var(--header-height) + var(--space-4));
    }
    .skeleton {
      block-size: 14rem;
    }
  `,
})
export class PromotionsPage {
  private readonly document = inject(DOCUMENT);
  private readonly store = inject(Store);

  /** From the address. */
  readonly code = input<string>();

  protected readonly promotions = this.store.selectSignal(selectStorefrontPromotions);
  protected readonly isPending = this.store.selectSignal(selectPromotionsPending);
  protected readonly sets = inject(SetOrders);
  protected readonly product = signal<Product | null>(null);
  protected readonly isSetProduct = signal(false);

  constructor() {
    const centerId = readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter)?.id;
    this.store.dispatch(promotionsPendingFromCenter(centerId));
    const arriving = afterRenderEffect(() => {
      const isThere = this.promotions().some(({ code }) => code === this.code());
      if (!isThere) return;
      this.document.getElementById(this.code() ?? '')?.scrollIntoView();
      arriving.destroy();
    });
  }

  protected open(product: Product, isSet = false): void {
    this.isSetProduct.set(isSet);
    this.product.set(product);
  }
}
