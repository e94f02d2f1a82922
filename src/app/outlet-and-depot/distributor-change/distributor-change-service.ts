import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectCart } from '#app/cart/index';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Asks before an order moves to the store of another distributor, where other products and prices hold. */
@Service()
export class DistributorChangeService {
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly holdsAllStores = this.store.selectSignal(selectHoldsAllStores);

  async isConfirmed(present: FulfillmentCenter | null, next: FulfillmentCenter | null): Promise<boolean> {
    if (present?.storeId === next?.storeId || !this.leavesBasket()) return true;
    const answer = await this.modalService.ask(ModalId.distributorChangeModal);
    return answer?.isConfirmed ?? false;
  }

  /** Empties alone are worth no question. */
  private leavesBasket(): boolean {
    return !this.holdsAllStores() && this.cart().items.some((line) => !line.isReturnableEmpty);
  }
}
