/*
 * Shows one delivery in a modal: planned end of shipment, number, quantity and a read-only list of
 * products. What it shows is derived from the delivery input, so a new delivery renews the address
 * and the lines through computed signals. The foot adds a tracking link when the delivery has a
 * web address, and an export button, which hands the delivery to DeliveryExport, for those who may
 * see prices.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderDelivery } from '#app/api/orders/types';
import { webAddress } from '#app/core/navigation/web-address';
import { Permissions } from '#app/core/session/permissions';
import { OrderDates } from '#app/order-history/index';
import { type ListedItem, ProductList } from '#app/products/index';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { DeliveryExport } from './delivery-export';

/** One of the deliveries in which an order comes, with all that is in it. */
@Component({
  selector: 'kav-delivery-details-modal',
  imports: [ButtonComponent, ProductList, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.delivery-details.title' | translate }}</h2>
    </div>
    <div class="modal__content stack">
      <div>
        <p>
          {{ 'shared.modals.delivery-details.calculated-eta' | translate }}
          <b>{{ dates.listed(delivery().plannedShipmentEnd) }}</b>
        </p>
        <p>
          {{ 'shared.modals.delivery-details.delivery-number' | translate }} <b>{{ delivery().number }}</b>
        </p>
        <p>
          {{
            'shared.order-delivered.list-delivered-quantity' | translate: { count: delivery().itemsQuantity }
          }}
        </p>
      </div>
      <kav-product-list
        pageName="DeliveryDetailsModal"
        [products]="lines()"
        [readonly]="true"
        [showDeliveredColumn]="true"
      />
    </div>
    <div class="modal__foot">
      @if (address(); as address) {
        @let caption = 'shared.modals.delivery-details.track-and-trace-number' | translate;
        <a
          class="button button--rounded button--bordered"
          rel="noopener noreferrer"
          target="_blank"
          [attr.data-tracking]="trackingData('button_click', caption, 'Delivery Details Modal')"
          [href]="address"
        >
          <span class="button__caption">{{ caption }}</span>
        </a>
      }
      @if (maySeePrices()) {
        <kav-button
          buttonType="button"
          icon="download"
          modifier="rounded bordered"
          pageName="Delivery Details Modal"
          [caption]="'order.orders-page.save-list' | translate"
          [iconLeft]="true"
          (kavClick)="deliveryExport.save(delivery())"
        />
      }
    </div>
  `,
})
export class DeliveryDetailsModal {
  protected readonly dates = inject(OrderDates);
  protected readonly deliveryExport = inject(DeliveryExport);
  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  /**
   * Templates reach nothing but members of the class, so the imported function is made one.
   */
  protected readonly trackingData = trackingData;

  readonly delivery = input.required<OrderDelivery>();

  /**
   * When webAddress yields nothing for the container, the template leaves the link out instead of
   * showing a dead one.
   */
  protected readonly address = computed(() => webAddress(this.delivery().containerUrl));
  /**
   * Items without a product are dropped, since a row needs product data; the quantity above the
   * list is read from itemsQuantity and not summed from these lines. The two quantities come after
   * the spread and so win over fields of the same name in the product. An item of 3 with a product
   * and one of 2 without give a single line, with 3 in both quantities.
   */
  protected readonly lines = computed(() =>
    this.delivery().items.flatMap(({ product, quantity }): ListedItem[] =>
      product ? [{ ...product, quantity, deliveredQuantity: quantity, stockStatus: undefined }] : [],
    ),
  );
}
