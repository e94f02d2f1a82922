/*
 * Lists the orders given by the parent, words their departure and remembers which entries are
 * unfolded. Orders and rights come in as signals, while the unfolded ids are state of this
 * component alone and are gone when it is destroyed. A delivery is shown through the modal service
 * or saved through DeliveryExport; opening an order is left to the parent by way of the openModal
 * output.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { Order, OrderDelivery } from '#app/api/orders/types';
import { weekAround, writeDay } from '#app/core/dates/date-reading';
import { Permissions } from '#app/core/session/permissions';
import { webAddress } from '#app/core/navigation/web-address';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { isDateSet, OrderDates, OrderStatusBadge } from '#app/order-history/index';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { QuantityFormatPipe } from '#app/ui/pipes/quantity-format';
import { DeliveryExport } from './delivery-export';

/** The day on which an order leaves: as the distributor says, else as the customer wishes. */
const departureOf = ({ estimatedDeliveryDate, preferredDeliveryDate }: Order): string | undefined =>
  [estimatedDeliveryDate, preferredDeliveryDate].find(isDateSet)?.value;

/** Orders by the customers' own numbers. One that comes in several deliveries unfolds them. */
@Component({
  selector: 'kav-purchase-order-list',
  imports: [Icon, OrderStatusBadge, QuantityFormatPipe, TranslatePipe],
  templateUrl: './purchase-order-list.html',
  styleUrl: './purchase-order-list.css',
})
export class PurchaseOrderList {
  private readonly modalService = inject(ModalService);
  private readonly translateService = inject(TranslateService);
  private readonly currencyFormat = inject(Store).selectSignal(selectCurrencyFormat);
  protected readonly dates = inject(OrderDates);
  protected readonly deliveryExport = inject(DeliveryExport);

  readonly orders = input.required<readonly Order[]>();
  readonly openModal = output<{ order: Order; showsDocuments?: boolean }>();

  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  /**
   * Undefined as long as the settings hold no currency format.
   */
  protected readonly separator = computed(() => this.currencyFormat()?.decimalSeparator);
  /**
   * Holds ids and not objects, so the state survives a fresh list of orders from the parent.
   */
  protected readonly unfolded = signal<ReadonlySet<string>>(new Set());

  protected readonly address = (delivery?: OrderDelivery) => webAddress(delivery?.containerUrl);

  /**
   * Without a set date the text is what OrderDates gives for no date, and no week is added. With
   * one, both ends of the week around it are written as day, month and year, so 4 May 2026 reads
   * 04/05/2026, and follow the date in the translated text.
   */
  protected departureText(order: Order): string {
    const date = departureOf(order);
    if (!date) return this.dates.deliveredOn();
    const [from, to] = weekAround(date).map((day) => writeDay(day, 'dd/MM/yyyy'));
    return `${this.dates.deliveredOn(date)} ${this.translateService.instant('order.orders-page.week', { from, to })}`;
  }

  protected toggle(id: string): void {
    // A signal compares objects by identity, so a new Set is made; a change within the old one
    // would go unnoticed. From a and b, toggling a leaves b, and toggling c gives a, b and c.
    this.unfolded.update((unfolded) => {
      const others = [...unfolded].filter((other) => other !== id);
      return new Set(unfolded.has(id) ? others : [...others, id]);
    });
  }

  protected showDelivery(delivery: OrderDelivery): void {
    // The key delivery is also the name of the required input of DeliveryDetailsModal.
    this.modalService.toggleModal(ModalId.deliveryDetails, true, { delivery });
  }
}
