/*
 * Requests the order suggestions and opens the fast-order modal once there is one to show. It
 * stops early when the feature is off, the settings do not ask for the popup, or the outlet's own
 * system makes the recommendations. It has to be called where injection is possible, as in a
 * constructor, because of inject and takeUntilDestroyed without an argument.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { promotionsGetOrderSuggestions, selectOrderSuggestionToShow } from '#app/marketing/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { isFromOwnSystem } from './recommended-order-offer';

/** For the home page: offers the order that the server suggests, if this device has not offered it before. */
export function offerOrderSuggestion(): void {
  const modalService = inject(ModalService);
  const store = inject(Store);
  const settings = inject(StoreService).getSelector(selectSettingsData);
  // RecommendedOrderOffer checks the same source the other way round, so the same settings never
  // open both popups.
  const isWanted = settings.displayOrderSuggestionPopupOnHomePage && !isFromOwnSystem(settings);
  if (!inject(FeaturesService).OrderSuggestions || !isWanted) return;
  store.dispatch(promotionsGetOrderSuggestions());
  store
    .select(selectOrderSuggestionToShow)
    .pipe(firstTruthy(), takeUntilDestroyed())
    .subscribe((orderSuggestion) =>
      modalService.toggleModal(ModalId.fastOrder, true, { orderSuggestion, location: 'Home' }),
    );
}
