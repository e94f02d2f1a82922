import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Cart, LineItem } from '#app/api/carts/types';
import { selectSellsOutOfStock } from '#app/core/features/feature-selector';
import { Permissions } from '#app/core/session/permissions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { CartScope } from './cart-scope';
import { isUndeliverable } from './errors/line-errors';
import { isSameProduct } from './products-buffer/cart-lines';
import {
  changedLines,
  dearerLines,
  lostGifts,
  repricedLines,
  type SeenCart,
  seenIn,
  soldOutLines,
} from './seen-cart';

/** Names what is not as the customer has seen it, each thing once. */
@Service()
export class CartComparison {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly format = this.store.selectSignal(selectCurrencyFormat);
  private readonly sellsOutOfStock = this.store.selectSignal(selectSellsOutOfStock);
  private readonly translateService = inject(TranslateService);

  /** As he would see a cart of the server's. */
  read(cart: Cart): SeenCart {
    return seenIn(cart, this.scope.holdsAllStores());
  }

  /** All of it, for somebody who orders, perhaps some lines alone, and has agreed to nothing else. */
  sincePress(seen: SeenCart, now: SeenCart, isOrdered: (line: LineItem) => boolean): string[] {
    const comparisons = [changedLines, dearerLines, ...(this.sellsOutOfStock() ? [] : [soldOutLines])];
    const lines = comparisons.flatMap((compare) =>
      compare(seen.lines.filter(isOrdered), now.lines.filter(isOrdered), this.scope.isSameLine),
    );
    const names = lines.map((line) => this.describe(line, seen));
    const gifts = seen.gifts.filter(isOrdered);
    return [...new Set([...names, ...this.describeLoss({ ...seen, gifts }, now)])];
  }

  /** For somebody who still reads. New prices and what has sold out have their own words. */
  whileOpen(seen: SeenCart, now: SeenCart): string[] {
    // What is on its way are his own changes.
    if (!seen.isSettled || !now.isSettled) return [];
    const { isSameLine } = this.scope;
    // A purchase order may have a new number, which he has just given it himself.
    const changed = changedLines(seen.lines, now.lines, isSameProduct);
    const names = changed.flatMap((line) => (isUndeliverable(line) ? [] : (line.name ?? [])));
    const isExplained = changed.length || dearerLines(seen.lines, now.lines, isSameLine).length;
    return isExplained ? [...new Set(names)] : this.describeLoss(seen, now);
  }

  /** For both of them. */
  newPrices(seen: SeenCart, now: SeenCart): string[] {
    return repricedLines(seen.lines, now.lines, this.scope.isSameLine).map((line) =>
      this.describe(line, seen),
    );
  }

  private describe(line: LineItem, seen: SeenCart): string {
    const { name = '', placedPrice } = line;
    const before = seen.lines.find((other) => this.scope.isSameLine(other, line))?.placedPrice;
    return before === undefined || before === placedPrice ? name : this.withPrices(name, before, placedPrice);
  }

  /** Gifts, a coupon or returned empties are gone, or the deposit has risen: no line tells of it. */
  private describeLoss(seen: SeenCart, now: SeenCart): string[] {
    if (!seen.isSettled || !now.isSettled) return [];
    // Without the network the cart shows none, and its order gets them all the same.
    const gone = isAppOnline() ? lostGifts(seen.gifts, now.gifts) : [];
    const gifts = gone.map(({ name }) => this.translateService.instant('cart.free', { name }) as string);
    const isDearer = now.total > seen.total;
    if (!isDearer || !this.maySeePrices()) return gifts;
    const name = this.translateService.instant('cart.whole-order') as string;
    return [...gifts, this.withPrices(name, seen.total, now.total)];
  }

  private withPrices(name: string, ...prices: [before: number, now: number]): string {
    if (!this.maySeePrices()) return name;
    const [before, now] = prices.map((price) => this.currencyFormat.transform(price, this.format()));
    return this.translateService.instant('cart.new-price', { name, before, now }) as string;
  }
}
