import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { first } from 'rxjs';
import { selectCart } from '#app/cart/index';
import { CART_VIEW, CartChecks, CartErrors, CartTotals, MassOrderTotals } from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { ProductList } from '#app/products/index';
import { PaymentStep } from '#app/payments/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { DividerComponent } from '#app/ui/divider/divider';
import { Icon } from '#app/ui/icon/icon';
import { SwitchComponent } from '#app/ui/switch/switch';
import { DayChoice } from '../delivery/day-choice';
import { Delivery } from '../delivery/delivery';
import { DeliveryDay } from '../delivery/delivery-day';
import { ShipmentChoice } from '../delivery/shipment-choice';
import { OrderPlacing } from '../placing/order-placing';
import { OrderSimulation } from '../placing/order-simulation';
import { RemarksForm } from '../remarks/remarks-form';
import { CheckoutReports } from './checkout-reports';
import { CheckoutState } from './checkout-state';
import { CreditNotes } from './credit-notes';
import { Disclaimer } from './disclaimer';
import { InvoiceChoice } from './invoice-choice';
import { MassOrderResults } from './mass-order-results';
import { OrderRoad } from './order-road';
import { PlaceOrder } from './place-order';
import { SaveTemplate } from './save-template';

/** The last look at the order: what, when, where to, and the press that places it. */
@Component({
  selector: 'app-summary-page',
  imports: [
    BackButton,
    BasePage,
    CartErrors,
    CartTotals,
    CreditNotes,
    DayChoice,
    Delivery,
    Disclaimer,
    DividerComponent,
    Icon,
    InvoiceChoice,
    MassOrderResults,
    MassOrderTotals,
    PageContent,
    PageSidebar,
    PaymentStep,
    PlaceOrder,
    ProductList,
    RemarksForm,
    RouterLink,
    SaveTemplate,
    ShipmentChoice,
    SwitchComponent,
    TranslatePipe,
  ],
  templateUrl: './checkout-page.html',
  styleUrl: './checkout-page.css',
  providers: [
    { provide: CART_VIEW, useValue: 'page' },
    CartChecks,
    CheckoutReports,
    CheckoutState,
    DeliveryDay,
    OrderRoad,
    OrderSimulation,
  ],
})
export class CheckoutPage {
  private readonly features = inject(FeaturesService);

  protected readonly checks = inject(CartChecks);
  // Before the day, which it clears.
  protected readonly state = inject(CheckoutState);
  protected readonly day = inject(DeliveryDay);
  protected readonly orderPlacing = inject(OrderPlacing);
  protected readonly road = inject(OrderRoad);
  protected readonly simulation = inject(OrderSimulation);
  protected readonly returnsEmpties = this.features.ReturnEmpties;
  protected readonly keepsTemplates = this.features.OrderTemplates;

  constructor() {
    const reports = inject(CheckoutReports);
    inject(Store)
      .select(selectCart)
      .pipe(
        first(({ id }) => id !== ''),
        takeUntilDestroyed(),
      )
      .subscribe(() => reports.report(1));
  }
}
