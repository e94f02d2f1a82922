import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { wayToAwaited } from './awaited-payments';

/**
 * An attempt that was left half-way stands in the way of the next. It may also be open in another window, or on a
 * colleague's phone, so it ends only when the customer says so.
 */
@Service()
export class EarlierPayment {
  private readonly alertService = inject(AlertService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly modalService = inject(ModalService);

  async mayEnd(): Promise<boolean> {
    return (await this.modalService.ask(ModalId.orderHasUnfinishedPayments))?.isConfirmed ?? false;
  }

  /** False when it has not ended, and the customer has been told, or when another tab has gone on with it. */
  async end({ number }: Order): Promise<boolean> {
    if (wayToAwaited(number)) return false;
    const ended = this.kavApiOrdersService.cancelUnfinishedPayments(number);
    return firstValueFrom(ended.pipe(tellFailure(this.alertService))).then(
      () => true,
      () => false,
    );
  }
}
