import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { addDays } from 'date-fns';
import { filter, take } from 'rxjs';
import { cartRecommendedProducts, selectCartRecommendedProducts } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { today } from '#app/core/dates/date-reading';
import { FeaturesService } from '#app/core/features/features-service';
import { asServerCounts } from '#app/core/quantity/units';
import { selectSettingsData } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { promotionsGetOrderSuggestions } from '../promotions/actions';
import { selectOrderSuggestionToShow } from '../promotions/selectors';
import { rememberOffer } from './offered-suggestions';

/** The pages that offer a ready order, as reports name them. */
export type OfferingPage = 'Home' | 'plp';

/**
 * For a page that opens: offers an order that is ready to go into the cart. A country has chosen which of the two
 * pages does it, and whether the brewer's own system recommends the products or the marketing suggests an order.
 */
export function offerReadyOrder(location: OfferingPage): void {
  const { EnableProductRecommendation, OrderSuggestions } = inject(FeaturesService);
  const settings = inject(Store).selectSignal(selectSettingsData)();
  if (Boolean(settings.displayOrderSuggestionPopupOnHomePage) !== (location === 'Home')) return;
  if (settings.sourceToDisplaySuggestionProductsOnPopup !== 'OKTRA') {
    if (OrderSuggestions) offerSuggested(location);
  } else if (EnableProductRecommendation && isDue(location)) {
    offerRecommended(location, settings.productRecommendationInterval);
  }
}

function offerSuggested(location: OfferingPage): void {
  const modalService = inject(ModalService);
  const store = inject(Store);
  store.dispatch(promotionsGetOrderSuggestions());
  store
    .select(selectOrderSuggestionToShow)
    .pipe(firstTruthy(), takeUntilDestroyed())
    .subscribe((orderSuggestion) => {
      rememberOffer(orderSuggestion);
      modalService.toggleModal(ModalId.fastOrder, true, { orderSuggestion, location });
    });
}

/** One package of each. */
function offerRecommended(location: OfferingPage, days: number): void {
  const countsPackages = inject(FeaturesService).UsePackagesWithCartsAndOrders;
  const modalService = inject(ModalService);
  const store = inject(Store);
  // Nobody asks for them with the first cart.
  store.dispatch(cartRecommendedProducts());
  store
    .select(selectCartRecommendedProducts)
    .pipe(
      filter((products) => products.length > 0),
      take(1),
      takeUntilDestroyed(),
    )
    .subscribe((recommended) => {
      wait(days, location);
      const products = recommended.map((product) => ({
        ...product,
        quantity: asServerCounts(1, product.packageSize, countsPackages),
      }));
      modalService.toggleModal(ModalId.recommendedOrder, true, { products, location });
    });
}

/** Each outlet has a date of its own, from which on the next offer may come. */
const dateKey = () => StorageKey.nextRecommendation + localStorage.getItem(StorageKey.outletExternalId);

/** The listing only forgets a date that has passed; its offer comes with the next visit. */
function isDue(location: OfferingPage): boolean {
  const date = localStorage.getItem(dateKey());
  if (!date) return true;
  if (Date.now() < Date.parse(date)) return false;
  localStorage.removeItem(dateKey());
  return location === 'Home';
}

/** The home page pauses until a day begins in universal time, the listing until it begins here. */
function wait(days: number, location: OfferingPage): void {
  if (!days) return;
  const next = addDays(today(), days + 1).toISOString();
  localStorage.setItem(dateKey(), location === 'Home' ? next.slice(0, 10) : next);
}
