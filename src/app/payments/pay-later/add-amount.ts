import { Component, computed, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { cleanNumber, readNumber } from '#app/core/text/typed-number';
import { OrderAmount } from '#app/order-history/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { PayableAmount } from '../payable-amount';

/** How much of the order to pay now. */
@Component({
  selector: 'kav-add-amount-modal',
  imports: [ButtonComponent, CurrencyFormatPipe, Icon, TranslatePipe],
  templateUrl: './add-amount.html',
})
export class AddAmount {
  private readonly currencyFormatPipe = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly orderAmount = inject(OrderAmount);
  protected readonly payable = inject(PayableAmount);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  protected readonly format = this.payable.format;

  readonly order = input.required<Order>();

  /** Null until the customer types. */
  private readonly typed = signal<string | null>(null);
  /** The button was pressed with an amount that does not do. */
  private readonly isJudged = signal(false);

  /** In minor units; nothing where nobody can say what is left to pay. */
  protected readonly left = computed(() => this.payable.left(this.order()));
  protected readonly shown = computed(() => {
    const typed = this.typed();
    if (typed !== null) return typed;
    return this.left() === null ? '' : this.currencyFormatPipe.transform(this.left(), this.format(), true);
  });
  /** What nobody typed is never read back from its text. */
  protected readonly amount = computed(() => {
    const typed = this.typed();
    const format = this.format();
    const decimalDigits = format.showDecimalDigits ? format.decimalDigits : 0;
    if (typed !== null) return readNumber(typed, { ...format, decimalDigits });
    return this.left() === null ? 0 : this.payable.most(this.order());
  });
  /** How much it may be. */
  protected readonly limit = computed(() => {
    if (this.left() === null) return 'payments.part-paid';
    return this.left() === this.orderAmount.cost(this.order()) ? 'payments.at-most' : 'payments.still-owed';
  });
  /** The rest of an order may be less than a part usually has to be. */
  protected readonly minimum = computed(() =>
    Math.min(this.settings()?.partialPaymentsMinimumAmount ?? 0, this.payable.most(this.order())),
  );
  protected readonly problem = computed(() => {
    if (!this.isJudged()) return null;
    if (!this.payable.covers(this.order(), this.amount())) return 'too-high';
    return this.amount() < this.minimum() ? 'too-low' : null;
  });

  protected inUnits(amount: number): number {
    return toMinorUnits(amount, this.format());
  }

  protected type(field: HTMLInputElement): void {
    const cleaned = cleanNumber(field.value);
    this.typed.set(cleaned);
    this.isJudged.set(false);
    // Angular writes no text into the field that it has written there before.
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
