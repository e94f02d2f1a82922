import { Component, computed, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { selectCurrencyFormat, selectStoreSettings } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { cleanAmount, readAmount } from './typed-amount';

const plainFormat: CurrencyFormat = {
  format: 'n',
  currencySymbol: '',
  decimalDigits: 2,
  showDecimalDigits: true,
  decimalSeparator: '.',
  groupSeparator: '',
  groupSize: 0,
};

/** How much of the order to pay now. */
@Component({
  selector: 'kav-add-amount-modal',
  imports: [ButtonComponent, Icon, TranslatePipe],
  templateUrl: './add-amount.html',
})
export class AddAmount {
  private readonly currencyFormatPipe = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly storeFormat = this.store.selectSignal(selectCurrencyFormat);
  protected readonly format = computed(() => this.storeFormat() ?? plainFormat);

  readonly order = input.required<Order>();

  /** Null until the customer types. */
  private readonly typed = signal<string | null>(null);
  protected readonly isTooLow = signal(false);

  private readonly total = computed(() => this.order().extendedPriceTotal);
  protected readonly shown = computed(
    () => this.typed() ?? this.currencyFormatPipe.transform(this.total(), this.format(), true),
  );
  /** What nobody typed is never read back from its text. */
  protected readonly amount = computed(() => {
    const typed = this.typed();
    return typed === null
      ? this.currencyFormatPipe.transformToFloat(this.total(), this.format())
      : readAmount(typed, this.format());
  });
  protected readonly minimum = computed(() => this.settings()?.partialPaymentsMinimumAmount);
  protected readonly minimumText = computed(() => ({
    price: this.minimum(),
    currencySymbol: this.format().currencySymbol,
  }));

  protected type(field: HTMLInputElement): void {
    const cleaned = cleanAmount(field.value, this.format());
    this.typed.set(cleaned);
    this.isTooLow.set(false);
    // The same text again would not be written into the field.
    if (field.value !== cleaned) field.value = cleaned;
  }

  protected pay(event: Event): void {
    event.preventDefault();
    const amount = this.amount();
    if (!amount) return;
    if (amount < (this.minimum() ?? 0)) this.isTooLow.set(true);
    else this.modalService.toggleModal(ModalId.addAmount, false, { amount });
  }
}
