import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, firstValueFrom } from 'rxjs';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';

/** Asks before an order moves to the store of another distributor, where other products and prices hold. */
@Service()
export class DistributorChangeService {
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  async isConfirmed(): Promise<boolean> {
    this.modalService.toggleModal(ModalId.distributorChangeModal, true);
    const closed = await firstValueFrom(
      this.store
        .select(selectModalEntry(ModalId.distributorChangeModal))
        .pipe(filter((entry) => entry?.isOpened === false)),
    );
    return closed?.data?.isConfirmed ?? false;
  }
}
