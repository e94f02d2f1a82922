/*
 * Lets the customer choose a payment method for an existing order and returns it as the result of
 * the modal. The choice starts with the method used last and is matched against the options of the
 * store, so what gets paid with is the match and not the remembered value itself. Paying without a
 * match only raises a flag, and the modal stays open.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { Permissions } from '#app/core/session/permissions';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { findMethod, PaymentOptions } from '../choice/payment-options';
import { StoreMethods } from '../choice/store-methods';
import { PayableAmount } from '../payable-amount';
import { lastUsedMethod, rememberMethod } from '../payment-methods';

/** By which provider an order that is there already gets paid. */
@Component({
  selector: 'kav-paymethod-modal',
  imports: [ButtonComponent, CurrencyFormatPipe, Icon, PaymentOptions, TranslatePipe],
  templateUrl: './pay-method.html',
})
export class PayMethod {
  private readonly modalService = inject(ModalService);
  private readonly payable = inject(PayableAmount);

  readonly order = input.required<Order>();
  /**
   * Undefined where no part was chosen; toPay then gives all that is left.
   */
  readonly amount = input<number>();

  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly format = this.payable.format;
  protected readonly options = inject(StoreMethods).options;
  protected readonly isMissing = signal(false);
  private readonly picked = signal(lastUsedMethod());
  protected readonly chosen = computed(() => findMethod(this.options(), this.picked()));
  protected readonly toPay = computed(() => this.payable.toPay(this.order(), this.amount()));

  protected choose(method: PaymentMethod): void {
    this.picked.set(method);
    this.isMissing.set(false);
  }

  /**
   * Closes without a result, and chooseWay goes no further without an answer.
   */
  protected close(): void {
    this.modalService.toggleModal(ModalId.payMethodModal, false);
  }

  protected pay(): void {
    const method = this.chosen();
    // Set on every press, so an earlier complaint also goes away once a method is found.
    this.isMissing.set(!method);
    if (!method) return;
    rememberMethod(method);
    this.modalService.toggleModal(ModalId.payMethodModal, false, { method });
  }
}
