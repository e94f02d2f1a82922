import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, createAction, Store } from '@ngrx/store';
import { filter } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { withPayload } from '#app/core/store/operators';
import { injectOrderName, OrderStatusesTranslateService } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';
import { SeenStatus } from '../order-list/seen-status';
import type { Step } from './order-steps';
import type { PortalOrder } from './portal-order';

const texts = 'distributor.order-dialog.';

/** What has become of an order, by the name of its text. */
export type Done = 'cancelled' | 'confirmed' | 'delivered' | 'dispatched' | 'rejected' | 'saved';

/** A step with an order has been answered. Lists show the order as it is now; null when they have to be read anew. */
export const portalOrderAnswered = createAction(
  'PORTAL_ORDER_ANSWERED',
  withPayload<{ id: string; order: Order | null }>,
);

/** A dialog about one order is over once a step with it has been answered: it shows the order as it was before. */
export function closeWhenAnswered(id: ModalId, order: () => Order): void {
  const modalService = inject(ModalService);
  inject(ActionsSubject)
    .pipe(
      ofType(portalOrderAnswered),
      filter(({ payload }) => payload.id === order().id),
      takeUntilDestroyed(),
    )
    .subscribe(() => modalService.toggleModal(id, false));
}

/** Tells what has become of a step. Its user may have closed the dialog by then, and be at another order. */
@Service()
export class StepNews {
  private readonly modalService = inject(ModalService);
  private readonly nameOf = injectOrderName();
  private readonly notifications = inject(HeaderNotificationsService);
  private readonly seenStatus = inject(SeenStatus);
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  private readonly dialog = this.store.selectSignal(selectModalEntry(ModalId.distributorOrder));

  /**
   * There is no step where it has failed, or where its user has signed out. `disputes` are sentences about what he wanted
   * otherwise than somebody else.
   */
  async tell(
    order: Order,
    asked: Promise<Step | null>,
    done: Done,
    disputes: readonly string[] = [],
  ): Promise<void> {
    const { id, number } = order;
    const step = await asked;
    if (!step) return;
    const opened = this.openedAt(order);
    this.store.dispatch(portalOrderAnswered({ id, order: step.order }));
    if (step.hasChanged && step.order && opened)
      this.modalService.toggleModal(ModalId.distributorOrder, true, { ...opened, order: step.order });
    const refusal = this.refusalOf(step);
    if (refusal) {
      this.modalService.toggleModal(ModalId.notifyMe, true, {
        isNotification: true,
        title: this.textOf('ui.labelled', {
          label: this.nameOf(order),
          value: this.textOf(`${texts}refused`),
        }),
        content: disputes.length ? [this.textOf(refusal), ...disputes].join(' ') : refusal,
      });
    } else if (done === 'confirmed' && opened) {
      // This notice leads to the list that has the order now. Whoever has gone on with something else only reads of it.
      this.modalService.toggleModal(ModalId.distributorOrderConfirmed, true);
    } else this.notifications.showNotification(this.textOf(`${texts}done.${done}`, { number }));
  }

  /** What the dialog shows while the order is in view. */
  private openedAt({ id }: Order): PortalOrder | null {
    const dialog = this.dialog();
    return dialog?.isOpened && dialog.data.order.id === id ? dialog.data : null;
  }

  /** A text, or its key. */
  private refusalOf({ hasChanged, hasMovedOn, order, refusal }: Step): string | undefined {
    if (hasChanged) return 'order-history.changed-since-read';
    if (!hasMovedOn) return refusal;
    const status = order && this.statusTexts.nameOf(this.seenStatus.of(order.extendedStatus));
    return status
      ? this.textOf(`${texts}moved-on`, { status })
      : 'shared.modals.cancel-order-confirmation.order-changed';
  }
}
