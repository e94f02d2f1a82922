import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CartInformer } from '#app/cart-pages/index';
import { cartValidateShipmentMethod, selectCartRemarks } from '#app/cart/index';
import { selectOnline } from '#app/core/settings/selectors';
import { AlertService } from '#app/ui/alert/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { DeliveryDay } from '../delivery/delivery-day';
import { OrderPlacing } from '../placing/order-placing';
import { CheckoutState } from './checkout-state';

/** The sum and the one press that orders; on phones always at the foot of the screen. */
@Component({
  selector: 'kav-place-order',
  imports: [ButtonComponent, CartInformer, DateFormatPipe, TranslatePipe],
  template: `
    @if (obstacle(); as obstacle) {
      <p class="place-order__obstacle" id="obstacle" role="status">
        {{ 'checkout.obstacle.' + obstacle | translate }}
      </p>
    }
    <div class="order-total" [class.order-total--foot]="isWide()">
      <div class="order-total__sum">
        <button class="order-total__label place-order__day" type="button" (click)="showDelivery()">
          @if (day.selected(); as chosen) {
            {{ 'checkout.delivered-on' | translate: { day: chosen | dateFormat: 'EEE d MMMM' } }}
          } @else {
            {{ 'cart.summary-page.delivery-info-title' | translate }}
          }
        </button>
        <kav-cart-informer />
      </div>
      <kav-button
        buttonType="button"
        modifier="rounded responsive common big-font"
        pageName="Summary"
        [caption]="
          (orderPlacing.isUnderWay() ? 'shared.loader.create-order' : 'cart.summary-page.place-order-button')
            | translate
        "
        [disabled]="isBlocked()"
        (kavClick)="placeOrder()"
      />
    </div>
  `,
  styleUrl: './place-order.css',
})
export class PlaceOrder {
  private readonly alertService = inject(AlertService);
  private readonly state = inject(CheckoutState);
  private readonly store = inject(Store);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly remarks = this.store.selectSignal(selectCartRemarks);

  protected readonly day = inject(DeliveryDay);
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly orderPlacing = inject(OrderPlacing);
  protected readonly obstacle = computed(() =>
    this.orderPlacing.isUnderWay() || this.day.isLoading() ? null : this.orderPlacing.obstacle(),
  );
  protected readonly isBlocked = computed(
    () => this.orderPlacing.isUnderWay() || this.day.isLoading() || Boolean(this.orderPlacing.obstacle()),
  );

  /** On phones it lies far below the lines. */
  protected showDelivery(): void {
    document.getElementById('deliveryInfo')?.scrollIntoView({ behavior: 'smooth' });
  }

  protected placeOrder(): void {
    if (this.state.offersPickUp() && !this.remarks()?.shipmentMethodCode) {
      this.store.dispatch(cartValidateShipmentMethod(true));
      document.querySelector('kav-shipment-choice')?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    } else if (!this.isOnline()) {
      this.alertService.error(null, false, 'checkout.refused.offline');
    } else {
      this.orderPlacing.createOrder();
    }
  }
}
