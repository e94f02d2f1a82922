import { computed, DestroyRef, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { CartValidationResult } from '#app/api/carts/types';
import {
  cartPending,
  OrderCreationService,
  OrderSender,
  selectCartItems,
  selectCartRemarks,
  selectCartTotal,
} from '#app/cart/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { rulesIn } from '#app/core/country/country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline } from '#app/core/settings/selectors';
import {
  orderSimulationFailure,
  orderSimulationReset,
  orderSimulationSuccessfulResponse,
  orderSimulationTaxcalculation,
  selectOrderSimulationTaxDetails,
  simulatesPrices,
} from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** In some countries the back office works out taxes or final prices before an order can be placed. */
@Injectable()
export class OrderSimulation {
  private readonly actions$ = inject(Actions);
  private readonly destroyRef = inject(DestroyRef);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly orderCreationService = inject(OrderCreationService);
  private readonly store = inject(Store);
  private readonly country = inject(ConfigurationService).getCurrentConfiguration();
  private readonly orderSender = inject(OrderSender);
  private readonly lines = this.store.selectSignal(selectCartItems);
  private readonly total = this.store.selectSignal(selectCartTotal);
  private readonly remarks = this.store.selectSignal(selectCartRemarks);
  private readonly running = signal(false);
  /** The user orders although the taxes are not known. */
  private readonly isWaived = signal(false);

  readonly worksOut = this.whatIsSimulated();
  readonly isRunning = this.running.asReadonly();
  readonly hasFailed = signal(false);
  /** When the order would come, as the last simulation has found out. */
  readonly deliveryDate = signal<string | null>(null);
  readonly result = this.store.selectSignal(selectOrderSimulationTaxDetails);
  readonly isPassed = computed(() => {
    const { succeeded, errorCodes } = this.result();
    // An order may be free of taxes.
    if (this.worksOut === 'taxes') return succeeded;
    // The cart shows the new price by now.
    const isOnlyPrice =
      errorCodes.includes('ExternalPriceChange') && !errorCodes.includes('CartValidationError');
    return this.worksOut === 'prices' && (succeeded || isOnlyPrice);
  });
  private readonly isOnline = this.store.selectSignal(selectOnline);
  /** The next press asks for it, the one after that orders. Without the network an order is only kept. */
  readonly isDue = computed(
    () => this.worksOut !== null && this.isOnline() && !this.isPassed() && !this.isWaived(),
  );

  /**
   * Colleagues may change the cart, and what was worked out is that of the one before. New prices are a result of
   * the other simulation.
   */
  private readonly toSimulate = computed(() => {
    const bought = this.lines().filter(({ isGift }) => !isGift);
    const cost = this.worksOut === 'taxes' && this.total();
    return [cost, ...bought.map(({ id, quantity }) => `${id}=${quantity}`)].join();
  });
  private readonly simulated = signal<string | null>(null);

  constructor() {
    this.reset();
    // Other pages show totals as well, and know nothing of these taxes.
    if (this.worksOut === 'taxes') this.destroyRef.onDestroy(() => this.reset());
    effect(() => {
      const isOutdated = this.simulated() !== null && this.simulated() !== this.toSimulate();
      if (!isOutdated || this.orderSender.isPressed()) return;
      this.isWaived.set(false);
      untracked(() => this.reset());
    });
  }

  /** Answers whether the user wants to order at once, without its result. */
  async start(): Promise<boolean> {
    this.reset();
    this.running.set(true);
    const asked = this.toSimulate();
    const ended = firstValueFrom(
      this.actions$.pipe(
        ofType(orderSimulationSuccessfulResponse, orderSimulationFailure, orderSimulationReset),
        takeUntilDestroyed(this.destroyRef),
      ),
      { defaultValue: null },
    );
    const { preferredDeliveryDate, purchaseOrderNumber } = this.remarks();
    this.store.dispatch(orderSimulationTaxcalculation({ preferredDeliveryDate, purchaseOrderNumber }));
    const end = await ended;
    this.running.set(false);
    this.simulated.set(asked);
    return end !== null && 'payload' in end && this.take(end.payload);
  }

  reset(): void {
    this.simulated.set(null);
    this.hasFailed.set(false);
    this.orderCreationService.currentResponse.next(null);
    this.store.dispatch(orderSimulationReset());
  }

  private async take(taxDetails: CartValidationResult): Promise<boolean> {
    this.deliveryDate.set(taxDetails.preferredDeliveryDate ?? null);
    this.orderCreationService.currentResponse.next({ taxDetails });
    if (this.worksOut === 'prices') this.store.dispatch(cartPending());
    if (this.worksOut === 'taxes' && taxDetails.errors.length) {
      const answer = await this.modalService.ask(ModalId.CannotUpdatePricesModal);
      this.isWaived.set(answer?.isAgreed ?? false);
    }
    this.hasFailed.set(!this.isPassed() && !this.isWaived());
    return this.isWaived();
  }

  private whatIsSimulated(): 'taxes' | 'prices' | null {
    const { features, country } = this;
    if (rulesIn(country).simulatesTaxes) return features.OrderSimulationPricesAndTaxes ? 'taxes' : null;
    return simulatesPrices(country, features) ? 'prices' : null;
  }
}
