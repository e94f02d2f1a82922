import { Component, input, output, viewChildren } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PaymentMethod } from '#app/api/settings/types';
import { isPaidWhileOrdering } from '#app/cart/index';
import { FallbackSrcDirective } from '#app/ui/fallback-src/fallback-src';
import { Icon } from '#app/ui/icon/icon';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';
import { RadioComponent } from '#app/ui/radio/radio';
import { uniqueId } from '#app/ui/unique-id';
import { CardSign } from '../cards/card-sign';
import { isCard } from '../payment-methods';

export interface PaymentOption {
  method: PaymentMethod;
  title?: string;
  text?: string;
  /** The sign of the charged card's scheme stands in the place of the method's. */
  cardScheme?: string;
  /** Key of the reason why it cannot be chosen. */
  obstacle?: string;
}

/** The method of the list that was meant, here or on an earlier visit, unless it cannot be chosen now. */
export function findMethod(
  options: readonly PaymentOption[],
  meant: PaymentMethod | null | undefined,
): PaymentMethod | null {
  const found = options.find(
    ({ method }) => method.code === meant?.code || (isCard(method) && isCard(meant)),
  );
  return found && !found.obstacle ? found.method : null;
}

/** A list of ways to pay, of which one can be chosen. */
@Component({
  selector: 'kav-payment-options',
  imports: [CardSign, FallbackSrcDirective, Icon, RadioComponent, SvgPathPipe, TranslatePipe],
  templateUrl: './payment-options.html',
  styleUrl: './payment-options.css',
})
export class PaymentOptions {
  readonly options = input.required<readonly PaymentOption[]>();
  readonly chosen = input<PaymentMethod | null>();
  /** The customer has gone on without choosing. */
  readonly isMissing = input(false);
  readonly choose = output<PaymentMethod>();

  protected readonly group = uniqueId('payment');
  private readonly radios = viewChildren(RadioComponent);

  protected readonly iconOf = (method: PaymentMethod) =>
    isPaidWhileOrdering(method) ? 'pay-default' : 'check-cash-order';

  /** The browser has ticked it already, but whether it is chosen is decided elsewhere. */
  protected pick(method: PaymentMethod): void {
    for (const radio of this.radios()) radio.restore();
    this.choose.emit(method);
  }
}
