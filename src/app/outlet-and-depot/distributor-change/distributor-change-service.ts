import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { selectAllWantedLines } from '#app/cart/index';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { AlertService } from '#app/core/messages/alert-service';
import { depotName, selectDepot } from '#app/depots/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/**
 * In the store of another distributor other products and prices hold, and the cart stays behind. The customer is asked
 * before an order moves there, or told afterwards.
 */
@Service()
export class DistributorChangeService {
  private readonly alertService = inject(AlertService);
  private readonly modalService = inject(ModalService);
  private readonly translateService = inject(TranslateService);
  private readonly depot = inject(Store).selectSignal(selectDepot);
  private readonly lines = inject(Store).selectSignal(selectAllWantedLines);
  private readonly holdsAllStores = inject(Store).selectSignal(selectHoldsAllStores);
  private readonly nameOf = depotName();

  async isConfirmed(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.distributorChangeModal);
    return answer?.isAgreed ?? false;
  }

  /** Begins before a change without a question. What it gives says afterwards where the cart is. */
  watchCart(): () => void {
    const left = this.lines().length && !this.holdsAllStores() ? this.depot() : null;
    return () => {
      const depot = this.depot();
      if (!left || !depot || left.storeId === depot.storeId) return;
      const names = { depot: this.nameOf()(depot), left: this.nameOf()(left) };
      const text = 'shared.distributor-warehouse-selector.basket-left';
      this.alertService.success(this.translateService.instant(text, names) as string, true);
    };
  }
}
