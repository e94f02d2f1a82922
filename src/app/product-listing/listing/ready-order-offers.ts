import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, take } from 'rxjs';
import { selectCartRecommendedProducts } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { promotionsGetOrderSuggestions, selectOrderSuggestionToShow } from '#app/marketing/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

const day = 24 * 3600 * 1000;
const location = 'plp';

/** Offers an order that is ready to go into the cart when the listing opens, unless the home page does that. */
export function offerReadyOrder(): void {
  const { EnableProductRecommendation, OrderSuggestions } = inject(FeaturesService);
  const settings = inject(Store).selectSignal(selectSettingsData)();
  if (settings.displayOrderSuggestionPopupOnHomePage) return;
  if (settings.sourceToDisplaySuggestionProductsOnPopup === 'OKTRA') {
    if (EnableProductRecommendation && isDue()) offerRecommended(settings.productRecommendationInterval);
  } else if (OrderSuggestions) {
    offerSuggested();
  }
}

function offerSuggested(): void {
  const modalService = inject(ModalService);
  const store = inject(Store);
  store.dispatch(promotionsGetOrderSuggestions());
  store
    .select(selectOrderSuggestionToShow)
    .pipe(firstTruthy(), takeUntilDestroyed())
    .subscribe((orderSuggestion) =>
      modalService.toggleModal(ModalId.fastOrder, true, { orderSuggestion, location }),
    );
}

function offerRecommended(days: number): void {
  const modalService = inject(ModalService);
  inject(Store)
    .select(selectCartRecommendedProducts)
    .pipe(
      filter((products) => products.length > 0),
      take(1),
      takeUntilDestroyed(inject(DestroyRef)),
    )
    .subscribe((recommended) => {
      wait(days);
      const products = recommended.map((product) => ({ ...product, quantity: 1 }));
      modalService.toggleModal(ModalId.recommendedOrder, true, { products, location });
    });
}

/** Each outlet has a date of its own, from which on the next offer may come. */
const dateKey = () => `recommended-product_${localStorage.getItem(StorageKey.outletExternalId)}`;

/** The visit that finds the date passed only forgets it; the offer comes with the next one. */
function isDue(): boolean {
  const date = localStorage.getItem(dateKey());
  if (date && Date.now() >= Date.parse(date)) localStorage.removeItem(dateKey());
  return !date;
}

function wait(days: number): void {
  if (!days) return;
  const next = new Date().setHours(0, 0, 0, 0) + (days + 1) * day;
  localStorage.setItem(dateKey(), new Date(next).toISOString());
}
