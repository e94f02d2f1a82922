import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCartHasPendingChanges } from '#app/cart/index';
import { CartViewState, PurchaseOrderDays } from '#app/cart-pages/index';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { writeDay } from '#app/core/dates/date-reading';
import { selectCartOrFfcFailing } from '#app/core/server-error/selectors';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { ConnectionService } from '#app/offline/index';
import { ButtonComponent } from '#app/ui/button/button';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { DeliveryDay } from '../delivery/delivery-day';
import { MassOrder } from '../placing/mass-order';
import { NewPrices } from '../placing/new-prices';
import type { Obstacle } from '../placing/obstacles';
import { CheckoutOrder } from '../placing/checkout-order';
import { OrderSimulation } from '../placing/order-simulation';
import { SoldOut } from '../placing/sold-out';
import { CheckoutState } from './checkout-state';
import { CreditWarning } from './credit-warning';
import { OrderRoad } from './order-road';
import { injectReadingTime } from './reading-time';

/** What takes an obstacle out of the way with one press, on the spot. */
interface Way {
  caption: string;
  /** Names of the products that bar the order. */
  names: () => string[];
  take: () => void;
}

const ofDelivery: readonly Obstacle[] = ['date-missing', 'order-number-missing', 'phone-wrong'];

/** The sum and the one press that orders; on phones always at the foot of the screen. */
@Component({
  selector: 'kav-place-order',
  imports: [ButtonComponent, CreditWarning, CurrencyFormatPipe, TranslatePipe],
  template: `
    <kav-credit-warning />
    @if (obstacle(); as obstacle) {
      @let way = wayOut();
      <div class="order-total__obstacle" role="status">
        <span>{{ textOf(obstacle) | translate: { names: way?.names() } }}</span>
        <!-- Each has a button of its own, or a second tap would take the way out of the next obstacle unread. -->
        @for (exit of way ? [way] : []; track exit) {
          <button class="alert__action" type="button" (click)="exit.take()">
            {{ exit.caption | translate }}
          </button>
        }
      </div>
    }
    <div class="order-total" [class.order-total--foot]="isWide()">
      <div class="order-total__sum">
        @let chosen = state.showsDelivery() && days();
        <button class="order-total__label place-order__day" type="button" (click)="showDelivery()">
          @if (!state.showsDelivery()) {
            {{ 'cart.summary-page.delivery-pickup-title' | translate }}
          } @else if (chosen) {
            {{
              (state.isPickUp() ? 'checkout.ready-on' : 'checkout.delivered-on') | translate: { day: chosen }
            }}
          } @else {
            {{
              (state.isPickUp() ? 'cart.summary-page.pickup-title' : 'cart.summary-page.delivery-info-title')
                | translate
            }}
          }
        </button>
        @if (!massOrder.placed().length && maySeePrices() && total() !== null) {
          @if (!chosen) {
            <!-- Under the word "Delivery" it would be the price of that. -->
            <span class="order-total__label">{{ 'cart-pages.to-pay' | translate }}</span>
          }
          <span class="order-total__amount">
            @if (isSaving() || !isKnown()) {
              …
            } @else {
              {{ total() | currencyFormat: state.shown().currencyFormat }}
            }
          </span>
        }
      </div>
      <kav-button
        buttonType="button"
        modifier="rounded responsive common big-font"
        [caption]="caption() | translate: { count: massOrder.count() }"
        [disabled]="isBlocked()"
        [pageName]="isWide() ? 'Summary page' : state.isOnePage() ? 'checkout' : 'Cart'"
        (kavClick)="road.goOn()"
      />
    </div>
  `,
  styleUrl: './place-order.css',
  host: { class: 'order-total-foot' },
})
export class PlaceOrder {
  private readonly checkoutOrder = inject(CheckoutOrder);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly simulation = inject(OrderSimulation);
  private readonly isServerFailing = inject(Store).selectSignal(selectCartOrFfcFailing);

  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly hasNetwork = inject(ConnectionService).hasNetwork;

  private readonly dates = inject(DateFormatParserService);
  private readonly day = inject(DeliveryDay);
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly massOrder = inject(MassOrder);
  private readonly newPrices = inject(NewPrices);
  private readonly soldOut = inject(SoldOut);
  protected readonly state = inject(CheckoutState);
  protected readonly road = inject(OrderRoad);

  /** Not in the template, where the check of texts reads no types and an obstacle without a text would pass. */
  protected readonly textOf = (obstacle: Obstacle): string => `checkout.obstacle.${obstacle}`;
  protected readonly ways: Partial<Record<Obstacle, Way>> = {
    'new-prices': {
      caption: 'shared.alert.buttons.accept',
      names: this.newPrices.names,
      take: () => this.newPrices.accept(),
    },
    'unavailable-lines': {
      caption: 'checkout.take-out',
      names: this.soldOut.names,
      take: () => this.soldOut.takeOut(),
    },
  };

  private readonly purchaseOrderDays = inject(PurchaseOrderDays);
  /** A week for each purchase order of an uploaded cart, as far as one was chosen. */
  private readonly weeks = computed(() => {
    const chosen = this.purchaseOrderDays.chosen;
    const days = this.massOrder.left().flatMap((line) => chosen.get(line.purchaseOrderNumber ?? '') ?? []);
    return days.sort((one, other) => one.getTime() - other.getTime());
  });

  /** Before the cart has arrived it only looks empty. */
  protected readonly isKnown = inject(CartViewState).isKnown;
  private readonly hasChanges = inject(Store).selectSignal(selectCartHasPendingChanges);
  /** Until the last changes have arrived, the sum is that of an older cart. */
  protected readonly isSaving = computed(
    () => this.hasChanges() && this.state.shown().isOnline && !this.road.isBusy(),
  );
  /** Without a network, a press offers to go on without it. */
  private readonly waitsForServer = computed(() => this.isSaving() && this.hasNetwork());
  protected readonly obstacle = computed(() => {
    if (this.checkoutOrder.isAsking()) return 'order-unknown';
    if (!this.isKnown() || this.road.isBusy() || this.day.isLoading()) return null;
    const obstacle = this.checkoutOrder.obstacle();
    if (obstacle && !this.comesLater(obstacle)) return obstacle;
    return this.isServerFailing() && !this.simulation.isPassed() ? 'server-failing' : null;
  });
  protected readonly wayOut = computed(() => {
    const obstacle = this.obstacle();
    return obstacle ? this.ways[obstacle] : undefined;
  });
  /**
   * A press that goes on from the page before would order unread. So would one that goes on from a way out: on wide
   * windows the button comes up to where that was.
   */
  private readonly isRead = injectReadingTime(this.isKnown, this.wayOut);
  protected readonly isBlocked = computed(
    () =>
      !this.isRead() ||
      !this.isKnown() ||
      this.road.isBusy() ||
      this.waitsForServer() ||
      this.day.isLoading() ||
      this.obstacle() !== null,
  );
  /** The cart itself does not know the taxes that were worked out for it. */
  private readonly taxedTotal = computed(() => {
    const { currencyFormat } = this.state.shown();
    const { totalWithTax } = this.simulation.result();
    const isKnown = this.simulation.worksOut === 'taxes' && this.simulation.isPassed();
    return isKnown && totalWithTax && currencyFormat ? toMinorUnits(totalWithTax, currencyFormat) : null;
  });
  /** With deposit and tax, as it is to be paid: other sums may name the products alone. */
  protected readonly total = computed(
    () => this.taxedTotal() ?? (this.settings()?.hideTotal ? null : this.state.totals().total),
  );
  protected readonly caption = computed(() => {
    if (this.waitsForServer()) return 'cart.saving';
    if (this.simulation.isRunning()) return 'checkout.simulating';
    if (this.checkoutOrder.isUnderWay()) return 'shared.loader.create-order';
    if (this.simulation.isDue()) return 'cart.summary-page.calculate-tax-button';
    if (!this.state.isMassOrder()) return 'cart.summary-page.place-order-button';
    return 'cart.summary-page.orders-button-mou';
  });

  /** The chosen day in words, or the weeks of several orders. */
  protected days(): string | string[] {
    if (this.state.isMassOrder()) {
      const weeks = new Set(this.weeks().map((day) => this.dates.weekFormat(day)));
      return weeks.size ? [...weeks] : '';
    }
    const day = this.day.selected();
    return this.day.isWeek() ? this.dates.weekFormat(day) : writeDay(day, 'EEE d MMMM');
  }

  /** On phones it lies far below the lines, and for the keyboard before this button. */
  protected showDelivery(): void {
    const delivery = document.getElementById('deliveryInfo');
    delivery?.focus({ preventScroll: true });
    delivery?.scrollIntoView({ behavior: 'smooth' });
  }

  /** Some fields come into view only with the choice between delivery and pick-up, or with a simulated day. */
  private comesLater(obstacle: Obstacle): boolean {
    if (obstacle === 'date-missing' && !this.day.canBeChosen()) return true;
    return ofDelivery.includes(obstacle) && !this.state.showsDelivery();
  }
}
