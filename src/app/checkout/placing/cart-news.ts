import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { filter, pairwise } from 'rxjs';
import { CartComparison, OrderSender, type SeenCart, selectCart, selectSeenCart } from '#app/cart/index';
import { AlertService } from '#app/core/messages/alert-service';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';

/** In the order in which they are read. */
const texts = ['checkout.changed', 'checkout.new-prices', 'checkout.dropped'] as const;
type Text = (typeof texts)[number];

/**
 * Colleagues fill the same cart, and prices change. Whoever has the checkout open hears it before he orders. The page has
 * room for one message.
 */
@Injectable()
export class CartNews {
  private readonly alertService = inject(AlertService);
  private readonly comparison = inject(CartComparison);
  private readonly orderSender = inject(OrderSender);
  private readonly steps = inject(UnfinishedSteps);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly shown = this.store.selectSignal(selectSeenCart);
  /** The customer changes it himself, in another tab or with an order that he keeps on this device or puts back. */
  private readonly dialogs = [
    ModalId.duplicatetabCheckoutWarning,
    ModalId.offlineNotification,
    ModalId.waitingOrders,
  ].map((id) => this.store.selectSignal(selectModalEntry(id)));
  private readonly standing = toSignal(this.alertService.getMessage());
  private readonly sentences = new Map<Text, string>();
  private told = '';

  constructor() {
    this.store
      .select(selectSeenCart)
      .pipe(
        filter(({ id }) => id !== ''),
        pairwise(),
        filter(([seen, now]) => seen.id === now.id),
        takeUntilDestroyed(),
      )
      .subscribe(([seen, now]) => this.compare(seen, now));
  }

  tell(text: Text, lists: Record<string, readonly string[]>): void {
    // What he has closed, or gone on from, would come back as news.
    if (this.standing()?.text !== this.told) this.sentences.clear();
    this.sentences.set(text, this.translateService.instant(text, lists) as string);
    this.told = texts.flatMap((one) => this.sentences.get(one) ?? []).join(' ');
    this.alertService.error(this.told);
  }

  private compare(seen: SeenCart, now: SeenCart): void {
    const changes = this.comparison.newPrices(seen, now);
    if (changes.length) this.tell('checkout.new-prices', { changes });

    // What has become of an emptied cart is told elsewhere.
    if (this.isOwnChange() || !this.cart().items.length) return;
    const names = this.comparison.whileOpen(seen, now);
    if (!names.length) return;
    // What he has ticked without the network follows the server's cart at once, and is no news.
    queueMicrotask(() => this.shown().isSettled && this.tell('checkout.changed', { names }));
  }

  /** Or one that he hears of by his press. */
  private isOwnChange(): boolean {
    return (
      this.orderSender.isUnderWay() ||
      this.dialogs.some((dialog) => dialog()?.isOpened) ||
      // An order that he has not paid for comes back by such a step, also after he has gone on to the checkout.
      this.steps.areThere
    );
  }
}
