/*
 * Builds one translated text from a cart line and its earlier price, reading permission and
 * currency format anew at each call.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { LineItem } from '#app/api/carts/types';
import { Permissions } from '#app/core/session/permissions';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';

/** Names a line with its new price beside the old one, for those who may see prices. */
@Service()
export class PriceNews {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly translateService = inject(TranslateService);
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);

  describe({ name = '', placedPrice }: Pick<LineItem, 'name' | 'placedPrice'>, oldPrice: number): string {
    // Without the permission no amount gets into the text, and a line without a name gives an
    // empty string.
    if (!this.maySeePrices()) return name;
    const [before, now] = [oldPrice, placedPrice].map((price) =>
      this.currencyFormat.transform(price, this.format()),
    );
    // The lookup is synchronous, so it gives back the key itself while the translations are not
    // loaded.
    return this.translateService.instant('cart.new-price', { name, before, now }) as string;
  }
}
