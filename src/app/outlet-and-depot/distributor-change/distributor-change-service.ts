import { inject, Service } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Asks before an order moves to the store of another distributor, where other products and prices hold. */
@Service()
export class DistributorChangeService {
  private readonly modalService = inject(ModalService);

  async isConfirmed(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.distributorChangeModal);
    return answer?.isConfirmed ?? false;
  }
}
