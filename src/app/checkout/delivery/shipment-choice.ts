/*
 * Offers delivery and pick-up as two radio cards and stores the choice in the cart. A press
 * dispatches an action, and the checked card is read back from the remarks, so the component keeps
 * no choice of its own. The cart also decides whether delivery is open at all and whether an error
 * about a missing choice is shown.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { DeliveryMethod } from '#app/api/orders/types';
import {
  cartSetShipmentMethod,
  selectCartPickUpOnly,
  selectCartShipmentMethodMissing,
} from '#app/cart/index';
import { selectMinimumOrderQuantity } from '#app/core/settings/selectors';
import { meansSameDay, today } from '#app/core/dates/date-reading';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { RadioComponent } from '#app/ui/radio/radio';
import { OrderRemarks } from '../remarks/order-remarks';
import { DeliveryDay } from './delivery-day';

/** Delivery or pick-up, where the distributor offers both. */
@Component({
  selector: 'kav-shipment-choice',
  imports: [DateFormatPipe, RadioComponent, TranslatePipe],
  template: `
    <fieldset class="shipment">
      <legend class="shipment__legend">
        {{
          (isPickUpOnly()
            ? 'cart.summary-page.delivery-pickup-information'
            : 'cart.summary-page.delivery-pickup-title'
          ) | translate
        }}
      </legend>
      @if (isMissing()) {
        <p class="shipment__error" role="alert">
          {{ 'cart.errors.delivery-pickup-errormsg' | translate }}
        </p>
      }
      @for (option of options(); track option.method) {
        <label
          kavRadio
          class="option-card"
          name="shipment-method"
          [checked]="chosen() === option.method"
          [class.option-card--active]="chosen() === option.method"
          [class.option-card--disabled]="option.isDisabled"
          [class.option-card--missing]="isMissing()"
          [disabled]="option.isDisabled"
          (chosen)="choose(option.method)"
        >
          <span>
            <span class="option-card__title">{{ option.title | translate }}</span>
            <span class="option-card__text">
              @if (option.isDisabled) {
                {{ 'shared.delivery.order-above-moqunit' | translate: { count: minimum() } }}
              } @else if (day.estimated() | dateFormat: 'd MMMM'; as date) {
                {{ option.text | translate }} <b>{{ date }}</b>
                @if (isToday()) {
                  ({{ 'checkout.today' | translate }})
                }
              }
            </span>
          </span>
        </label>
      }
    </fieldset>
  `,
  styleUrl: './shipment-choice.css',
})
export class ShipmentChoice {
  /**
   * Stands first because the fields below call it while they are being initialised, in the order
   * they are written.
   */
  private readonly store = inject(Store);
  /**
   * Has three effects: another legend, a disabled delivery card, and on that card the minimum
   * quantity in place of the date.
   */
  protected readonly isPickUpOnly = this.store.selectSignal(selectCartPickUpOnly);
  private readonly remarks = inject(OrderRemarks).shown;

  /**
   * Both cards show the same estimated day. Where the date pipe yields nothing, the text under the
   * title stays empty, and so does the note for today.
   */
  protected readonly day = inject(DeliveryDay);
  /**
   * Marks both cards and shows the alert. The flag lives in the store, and leaving the checkout
   * dispatches cartValidateShipmentMethod(false).
   */
  protected readonly isMissing = this.store.selectSignal(selectCartShipmentMethodMissing);
  protected readonly minimum = this.store.selectSignal(selectMinimumOrderQuantity);
  protected readonly isToday = computed(() => meansSameDay(this.day.estimated(), today()));
  protected readonly chosen = computed(() => this.remarks().shipmentMethodCode);
  /**
   * Rebuilt when isPickUpOnly changes. The template tracks the options by method, so the cards are
   * kept and only their state changes. Pick-up is never disabled, so one option can always be
   * pressed.
   */
  protected readonly options = computed(() => [
    {
      method: DeliveryMethod.FixedRate,
      title: 'cart.summary-page.delivery-title',
      text: 'cart.summary-page.delivery-subtxt',
      isDisabled: this.isPickUpOnly(),
    },
    {
      method: DeliveryMethod.CustomerPickUp,
      title: 'cart.summary-page.pickup-title',
      text: 'cart.summary-page.pickup-subtxt',
      isDisabled: false,
    },
  ]);

  /**
   * Only dispatches. The card becomes active once the new method comes back through the remarks,
   * which the delivery facts read as well.
   */
  protected choose(method: DeliveryMethod): void {
    this.store.dispatch(cartSetShipmentMethod(method));
  }
}
