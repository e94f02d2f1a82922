import { Component, computed, inject, input, linkedSignal, OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, Observable } from 'rxjs';
import type { OrderStatusReasonSet } from '#app/api/orders/requests';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { ProductService } from '#app/catalog/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { countPackages } from '#app/core/quantity/lines-in-packages';
import { keptWork } from '#app/core/session/kept-work';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { isDateSet, OrderDates } from '#app/order-history/index';
import { ProductList } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { RadioComponent } from '#app/ui/radio/radio';
import { goodsOf } from '../dialog/order-goods';

export interface Received {
  isDeliveredInFull: boolean;
  items: { isGift: boolean; productId: string; quantity: number }[];
  /** Why only a part has arrived, where the distributor wants to know. */
  reason?: string;
}

/** How far somebody has come, and for which lines his numbers are. */
interface Count {
  isInFull: boolean;
  received: Received['items'];
  sent: Received['items'];
}

/** By the ids of the orders. Once the server has heard it, nobody asks again. */
const counts = keptWork<Record<string, Count>>(StorageKey.countedDeliveries);

/** The content of a dialog that asks whether everything has arrived, or how much of each product. */
@Component({
  selector: 'kav-received-goods',
  imports: [ButtonComponent, Icon, ProductList, RadioComponent, TranslatePipe],
  templateUrl: './received-goods.html',
})
export class ReceivedGoods implements OnInit {
  private readonly asksWhy = inject(FeaturesService).AddReasonsForPartialDelivery;
  private readonly modalService = inject(ModalService);
  private readonly orderDates = inject(OrderDates);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  readonly order = input.required<Order>();
  /** The beginning of all translation keys. */
  readonly texts = input.required<string>();
  /** Why only a part may have arrived. The reasons are read at once. */
  readonly reasons = input.required<Observable<readonly OrderStatusReasonSet[]>>();
  readonly isWaiting = input(false);
  readonly given = output<Received>();

  protected readonly options = [
    { isInFull: true, text: 's-full', icon: 'agree-double' },
    { isInFull: false, text: 's-part', icon: 'agree' },
  ];
  /** What was counted before, unless something else was sent by now. */
  private readonly counted = computed(() => {
    const count = counts.find()?.[this.order().id];
    return JSON.stringify(count?.sent) === JSON.stringify(this.sent()) ? count : undefined;
  });
  protected readonly isInFull = linkedSignal(() => this.counted()?.isInFull ?? true);
  private readonly isAskingWhy = signal(false);
  private knownReasons?: Promise<readonly OrderStatusReasonSet[]>;
  /** The day that the distributor has named may be another one than was expected at first. */
  protected readonly date = computed(() => {
    const { deliveryDate, estimatedDeliveryDate } = this.order();
    const isHidden = this.settings()?.hideEstimatedDeliveryDateOnCheckoutPage;
    const date = [deliveryDate, estimatedDeliveryDate].find(isDateSet);
    return isHidden ? null : this.orderDates.deliveredOn(date?.value);
  });
  /** What was to arrive: returned empties have gone the other way. */
  protected readonly goods = computed(() => goodsOf(this.order()));
  protected readonly asked = computed(() =>
    this.goods().map((line) => ({
      ...line,
      deliveredQuantity: line.deliveredQuantity ?? line.quantity,
      toldQuantity: this.counted()?.received[this.order().items.indexOf(line)]?.quantity,
    })),
  );
  protected readonly packages = computed(() => countPackages(this.asSent(this.goods())));
  /** The server wants to hear of each line, also of those that nobody is asked about. */
  private readonly sent = computed(() => this.asSent(this.order().items));
  private readonly received = linkedSignal(() => this.counted()?.received ?? this.sent());
  private readonly hasChanged = computed(() =>
    this.received().some(({ quantity }, index) => quantity !== this.sent()[index]?.quantity),
  );
  protected readonly isReady = computed(
    () => !this.isWaiting() && !this.isAskingWhy() && (this.isInFull() || this.hasChanged()),
  );

  constructor() {
    // One product may stand in several lines.
    inject(ProductService)
      .changeProductQuantityEvent.pipe(takeUntilDestroyed())
      .subscribe(({ id, quantity }) => {
        const place = this.order().items.findIndex((line) => line.id === id);
        this.received.update((items) =>
          items.map((item, at) => (at === place ? { ...item, quantity } : item)),
        );
        this.keep();
      });
  }

  ngOnInit(): void {
    if (this.asksWhy) this.knownReasons = firstValueFrom(this.reasons());
  }

  private asSent(lines: readonly OrderLineItem[]): Received['items'] {
    return lines.map(({ isGift = false, productId, quantity, deliveredQuantity = quantity }) => ({
      isGift,
      productId,
      quantity: this.order().hasInvoice ? deliveredQuantity : quantity,
    }));
  }

  protected choose(isInFull: boolean): void {
    this.isInFull.set(isInFull);
    this.keep();
  }

  /** Who counts at the door may close the dialog by mistake, or lose the page. */
  private keep(): void {
    const count = { isInFull: this.isInFull(), received: this.received(), sent: this.sent() };
    counts.keep({ ...counts.find(), [this.order().id]: count });
  }

  protected async confirm(): Promise<void> {
    // In a full delivery everything has arrived, whatever was entered before.
    if (this.isInFull()) return this.given.emit({ isDeliveredInFull: true, items: this.sent() });
    const explanation = this.knownReasons ? await this.askWhy(await this.knownReasons) : {};
    if (explanation) this.given.emit({ isDeliveredInFull: false, items: this.received(), ...explanation });
  }

  /** Asks in a dialog on top of this one: whoever goes back finds the quantities as entered. */
  private async askWhy(reasons: readonly OrderStatusReasonSet[]): Promise<{ reason: string } | null> {
    this.isAskingWhy.set(true);
    const question = { orderId: this.order().id, reasons };
    const answer = await this.modalService.ask(ModalId.confirmPartialDeliveryModal, question);
    this.isAskingWhy.set(false);
    return answer;
  }
}
