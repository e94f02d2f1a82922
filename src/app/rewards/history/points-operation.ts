/*
 * Shows one line of the points history: the date, the order number or else the description, and
 * the amount with its sign. The sign of the amount decides the rest: below zero the points were
 * spent, and an order number then gets a button. A click only emits that number; opening the order
 * is left to the parent.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { LoyaltyOperation } from '#app/api/loyalty/types';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { asGain } from '#app/ui/pipes/signs';

/** Points that came or went, and why. */
@Component({
  selector: 'kav-points-operation',
  imports: [DateFormatPipe, TranslatePipe],
  template: `
    @let item = operation();
    <span class="operation__date">{{ item.orderDate | dateFormat: datePattern() }}</span>
    <span>
      @if (item.orderNumber; as number) {
        {{ 'rewards.reward-history.order-number' | translate }} {{ number }}
        @if (isSpent()) {
          <button class="button button--link" type="button" (click)="orderOpened.emit(number)">
            {{ 'rewards.reward-history.order-details' | translate }}
          </button>
        }
      } @else {
        {{ item.description }}
      }
    </span>
    <b [class.operation__earned]="!isSpent()">{{ points() }}</b>
  `,
  styleUrl: './points-operation.css',
})
export class PointsOperation {
  /**
   * Called from the code below and not in the template, so it is injected and does not stand among
   * the imports. It needs a provider further up.
   */
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly store = inject(Store);
  private readonly format = this.store.selectSignal(selectLoyaltyCurrencyFormat);

  readonly operation = input.required<LoyaltyOperation>();
  /** Its number. Only orders that points were spent on can be looked at. */
  readonly orderOpened = output<string>();

  protected readonly datePattern = countryDatePattern();
  /**
   * Zero does not count as spent, so such a line is styled as earned and has no button.
   */
  protected readonly isSpent = computed(() => this.operation().amount < 0);
  /**
   * Only a real gain gets a sign added: 50 becomes '+50', 0 stays '0', and -20 keeps the minus
   * that the formatting gives it.
   */
  protected readonly points = computed(() => {
    const { amount } = this.operation();
    const text = this.currencyFormat.transform(amount, this.format());
    return amount > 0 ? asGain(text) : text;
  });
}
