import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Cart, LineItem } from '#app/api/carts/types';
import { selectSellsOutOfStock } from '#app/core/features/feature-selector';
import { Permissions } from '#app/core/session/permissions';
import { CartScope } from '../cart-scope';
import { isUndeliverable } from '../errors/line-errors';
import { PriceNews } from '../price-news';
import { linesToOrder } from './ordered-line';
import { changedLines, dearerLines, soldOutLines } from './seen-lines';

/** What a customer has seen of a basket: the lines that he orders, and what they come to. */
export interface SeenBasket {
  lines: readonly LineItem[];
  /** Infinite while nobody knows what his last changes cost. */
  total: number;
}

/** Names what is not as the customer has seen it, each thing once. */
@Service()
export class BasketChanges {
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly priceNews = inject(PriceNews);
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly sellsOutOfStock = this.store.selectSignal(selectSellsOutOfStock);
  private readonly translateService = inject(TranslateService);

  read(cart: Cart): SeenBasket {
    return {
      lines: linesToOrder(cart, this.scope.holdsAllStores()),
      total: (cart.checkoutCart ?? cart).total,
    };
  }

  /** Names it for somebody who orders, perhaps some lines alone, and has agreed to nothing else. */
  sincePress(seen: SeenBasket, cart: Cart, isOrdered: (line: LineItem) => boolean): string[] {
    const now = this.read(cart);
    const { isSameLine } = this.scope;
    const comparisons = [changedLines, dearerLines, ...(this.sellsOutOfStock() ? [] : [soldOutLines])];
    const lines = comparisons.flatMap((compare) =>
      compare(seen.lines.filter(isOrdered), now.lines.filter(isOrdered), isSameLine),
    );
    const names = lines.map((line) => {
      const before = seen.lines.find((other) => isSameLine(other, line));
      return before && before.placedPrice < line.placedPrice
        ? this.priceNews.describe(line, before.placedPrice)
        : (line.name ?? '');
    });
    return [...new Set([...names, ...this.describeRise(seen, now)])];
  }

  /** Names it for somebody who still reads. New prices and what has sold out have their own words. */
  whileOpen(before: Cart, cart: Cart): string[] {
    const [seen, now] = [this.read(before), this.read(cart)];
    const { isSameLine } = this.scope;
    const changed = changedLines(seen.lines, now.lines, isSameLine);
    const names = changed.flatMap((line) => (isUndeliverable(line) ? [] : (line.name ?? [])));
    const isExplained = changed.length || dearerLines(seen.lines, now.lines, isSameLine).length;
    return isExplained ? [...new Set(names)] : this.describeRise(seen, now);
  }

  /** A coupon or returned empties are gone, or the deposit has risen: no line tells of it. */
  private describeRise(seen: SeenBasket, now: SeenBasket): string[] {
    const isDearer = now.total > seen.total;
    if (!isDearer || !this.maySeePrices()) return [];
    const name = this.translateService.instant('cart.whole-order') as string;
    return [this.priceNews.describe({ name, placedPrice: now.total }, seen.total)];
  }
}
