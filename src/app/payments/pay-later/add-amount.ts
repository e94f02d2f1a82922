import { Component, computed, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { OrderCost } from '../order-cost';
import { cleanAmount, readAmount } from './typed-amount';

/** How much of the order to pay now. */
@Component({
  selector: 'kav-add-amount-modal',
  imports: [ButtonComponent, CurrencyFormatPipe, Icon, TranslatePipe],
  templateUrl: './add-amount.html',
})
export class AddAmount {
  private readonly currencyFormatPipe = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly orderCost = inject(OrderCost);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  protected readonly format = this.orderCost.format;

  readonly order = input.required<Order>();

  /** Null until the customer types. */
  private readonly typed = signal<string | null>(null);
  /** The button was pressed with an amount that does not do. */
  private readonly isJudged = signal(false);

  /** In minor units. Discounts on the whole order may have made it cheaper than its lines. */
  private readonly proposed = computed(() => {
    const { extendedPriceTotal, total } = this.order();
    return Math.min(extendedPriceTotal, total || extendedPriceTotal);
  });
  protected readonly shown = computed(
    () => this.typed() ?? this.currencyFormatPipe.transform(this.proposed(), this.format(), true),
  );
  /** What nobody typed is never read back from its text. */
  protected readonly amount = computed(() => {
    const typed = this.typed();
    return typed === null
      ? this.currencyFormatPipe.transformToFloat(this.proposed(), this.format())
      : readAmount(typed, this.format());
  });
  protected readonly minimum = computed(() => this.settings()?.partialPaymentsMinimumAmount ?? 0);
  protected readonly problem = computed(() => {
    if (!this.isJudged()) return null;
    if (!this.orderCost.covers(this.order(), this.amount())) return 'too-high';
    // The rest of a cheap order may be less than that.
    const isTooLow = this.amount() < Math.min(this.minimum(), this.orderCost.of(this.order()));
    return isTooLow ? 'too-low' : null;
  });

  protected inUnits(amount: number): number {
    return Math.round(amount * 10 ** this.format().decimalDigits);
  }

  protected type(field: HTMLInputElement): void {
    const cleaned = cleanAmount(field.value);
    this.typed.set(cleaned);
    this.isJudged.set(false);
    // The same text again would not be written into the field.
    if (field.value !== cleaned) field.value = cleaned;
  }

  protected pay(event: Event): void {
    event.preventDefault();
    const amount = this.amount();
    if (!amount) return;
    this.isJudged.set(true);
    if (!this.problem()) this.modalService.toggleModal(ModalId.addAmount, false, { amount });
  }
}
