import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CART_VIEW, CartChecks, CartErrors, CartTotals } from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { ProductList } from '#app/products/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { DividerComponent } from '#app/ui/divider/divider';
import { Icon } from '#app/ui/icon/icon';
import { SwitchComponent } from '#app/ui/switch/switch';
import { DayChoice } from '../delivery/day-choice';
import { Delivery } from '../delivery/delivery';
import { DeliveryDay } from '../delivery/delivery-day';
import { ShipmentChoice } from '../delivery/shipment-choice';
import { OrderPlacing } from '../placing/order-placing';
import { isMassOrder } from '../placing/obstacles';
import { RemarksForm } from '../remarks/remarks-form';
import { CheckoutState } from './checkout-state';
import { InvoiceChoice } from './invoice-choice';
import { PlaceOrder } from './place-order';

/** The last look at the order: what, when, where to, and the press that places it. */
@Component({
  selector: 'app-summary-page',
  imports: [
    BackButton,
    BasePage,
    CartErrors,
    CartTotals,
    DayChoice,
    Delivery,
    DividerComponent,
    Icon,
    InvoiceChoice,
    PageContent,
    PageSidebar,
    PlaceOrder,
    ProductList,
    RemarksForm,
    RouterLink,
    ShipmentChoice,
    SwitchComponent,
    TranslatePipe,
  ],
  templateUrl: './checkout-page.html',
  styleUrl: './checkout-page.css',
  providers: [{ provide: CART_VIEW, useValue: 'page' }, CartChecks, CheckoutState, DeliveryDay],
})
export class CheckoutPage {
  protected readonly checks = inject(CartChecks);
  // Before the day, which it clears.
  protected readonly state = inject(CheckoutState);
  protected readonly day = inject(DeliveryDay);
  protected readonly orderPlacing = inject(OrderPlacing);
  protected readonly returnsEmpties = inject(FeaturesService).ReturnEmpties;
  protected readonly isMassOrder = isMassOrder;
}
