import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { ConfirmOrderDeliveryRequest } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { ProductService } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { confirmOrderByCustomer, isDateSet, OrderDates } from '#app/order-history/index';
import { ProductList } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

type ReceivedItems = NonNullable<ConfirmOrderDeliveryRequest['items']>;

/** Asks whether everything has arrived, or how much of each product. */
@Component({
  selector: 'kav-theme-customer-order-confirm-modal',
  imports: [ButtonComponent, Icon, ProductList, TranslatePipe],
  templateUrl: './confirm-delivery-modal.html',
})
export class ConfirmDeliveryModal {
  private readonly asksWhy = inject(FeaturesService).AddReasonsForPartialDelivery;
  private readonly modalService = inject(ModalService);
  private readonly orderDates = inject(OrderDates);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  readonly order = input.required<Order>();

  protected readonly options = [
    { isInFull: true, text: 's-full', icon: 'agree-double' },
    { isInFull: false, text: 's-part', icon: 'agree' },
  ];
  protected readonly isInFull = signal(true);
  private readonly isAskingWhy = signal(false);
  protected readonly date = computed(() => {
    const { estimatedDeliveryDate: date } = this.order();
    const isHidden = this.settings()?.hideEstimatedDeliveryDateOnCheckoutPage;
    return isHidden ? null : this.orderDates.deliveredOn(isDateSet(date) ? date.value : undefined);
  });
  private readonly sent = computed<ReceivedItems>(() =>
    this.order().items.map(({ isGift = false, productId, quantity, deliveredQuantity = 0 }) => ({
      isGift,
      productId,
      quantity: this.order().hasInvoice ? deliveredQuantity : quantity,
    })),
  );
  private readonly received = linkedSignal(() => this.sent());
  private readonly hasChanged = computed(() =>
    this.received().some(({ quantity }, index) => quantity !== this.sent()[index]?.quantity),
  );
  protected readonly isReady = computed(() => !this.isAskingWhy() && (this.isInFull() || this.hasChanged()));

  constructor() {
    // One product may stand in two lines, paid and as a gift.
    inject(ProductService)
      .changeProductQuantityEvent.pipe(takeUntilDestroyed())
      .subscribe(({ productId, isGift = false, quantity }) =>
        this.received.update((items) =>
          items.map((item) =>
            item.productId === productId && item.isGift === isGift ? { ...item, quantity } : item,
          ),
        ),
      );
  }

  protected reject(): void {
    this.close();
    this.modalService.toggleModal(ModalId.rejectListModal, true, { order: this.order() });
  }

  protected async confirm(): Promise<void> {
    const isDeliveredInFull = this.isInFull();
    const request: ConfirmOrderDeliveryRequest = {
      isDeliveredInFull,
      items: isDeliveredInFull ? null : this.received(),
      orderId: this.order().id,
    };
    const completed = isDeliveredInFull || !this.asksWhy ? request : await this.askWhy(request);
    if (!completed) return;
    this.close();
    this.store.dispatch(confirmOrderByCustomer(completed));
    this.modalService.toggleModal(ModalId.order, false);
  }

  /** On top of this dialog: whoever goes back finds the quantities as entered. */
  private async askWhy(request: ConfirmOrderDeliveryRequest): Promise<ConfirmOrderDeliveryRequest | null> {
    this.isAskingWhy.set(true);
    const completed = await this.modalService.ask(ModalId.confirmPartialDeliveryModal, { request });
    this.isAskingWhy.set(false);
    return completed;
  }

  private close(): void {
    this.modalService.toggleModal(ModalId.customerOrderConfirmModal, false);
  }
}
