import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { shownAmount } from './order-fields';

/** What an order comes to, in money or in the points that it was paid with. */
@Service()
export class OrderAmount {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  isVisible({ isBonusPointsOrder }: Order): boolean {
    return isBonusPointsOrder || this.maySeePrices();
  }

  write({ displayedTotalAmount, isBonusPointsOrder }: Order, amount = displayedTotalAmount): string {
    const { currencyFormat, loyaltyCurrencyFormat } = this.settings() ?? {};
    return this.currencyFormat.transform(
      amount ?? 0,
      isBonusPointsOrder ? loyaltyCurrencyFormat : currencyFormat,
    );
  }

  /** As lists show it. */
  listed(order: Order): string {
    return this.write(order, shownAmount(order, this.configuration));
  }
}
