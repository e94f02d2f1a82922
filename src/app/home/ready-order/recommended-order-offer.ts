import { inject, Service } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import type { AppSettings } from '#app/api/settings/types';
import { StorageKey } from '#app/core/config/storage-key';
import { selectSettingsData } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

const day = 24 * 3600 * 1000;

/** The brewer's own system recommends; elsewhere the marketing does. */
export const isFromOwnSystem = ({
  sourceToDisplaySuggestionProductsOnPopup: source,
}: Pick<AppSettings, 'sourceToDisplaySuggestionProductsOnPopup'>): boolean => source === 'OKTRA';

/** Offers what is recommended to the outlet as a ready order, and then not again for some days. */
@Service()
export class RecommendedOrderOffer {
  private readonly modalService = inject(ModalService);
  private readonly storeService = inject(StoreService);

  offer(recommended: readonly Product[]): void {
    const settings = this.storeService.getSelector(selectSettingsData);
    if (!settings.displayOrderSuggestionPopupOnHomePage || !isFromOwnSystem(settings)) return;
    if (!recommended.length || !this.isDue()) return;
    this.waitDays(settings.productRecommendationInterval);
    const products = recommended.map((product) => ({ ...product, quantity: 1 }));
    this.modalService.toggleModal(ModalId.recommendedOrder, true, { products, location: 'Home' });
  }

  /** Each outlet has its own date, from which on the next offer may come. */
  private get key(): string {
    return `recommended-product_${localStorage.getItem(StorageKey.outletExternalId) ?? ''}`;
  }

  private isDue(): boolean {
    const date = localStorage.getItem(this.key);
    if (date && Date.now() < Date.parse(date)) return false;
    localStorage.removeItem(this.key);
    return true;
  }

  private waitDays(days: number): void {
    if (!days) return;
    const next = new Date().setHours(0, 0, 0, 0) + (days + 1) * day;
    localStorage.setItem(this.key, new Date(next).toISOString().slice(0, 10));
  }
}
