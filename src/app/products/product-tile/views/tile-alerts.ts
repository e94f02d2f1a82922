/*
 * Gathers the errors of one line and shows an alert for each, hiding itself when there are none.
 * They come from three sources, in this order: the server, the state the client sees for itself,
 * and the price. The client's findings are worked out first, because they decide which server
 * errors would say the same thing twice.
 */
import { Component, computed, inject } from '@angular/core';
import type { CartValidationError } from '#app/api/carts/types';
import { isPriceChange, lineErrors } from '#app/cart/index';
import { PageName } from '#app/core/config/page-name';
import { simulatesPrices } from '#app/order-history/index';
import { LineAlert } from '../../line-alert/line-alert';
import { Tile } from '../tile';

/** Said in other words where the client itself sees that the product is missing. */
const missing = ['UnavailableError', 'KavProductAvailabilityError'];
/**
 * Server errors are shown on these pages only. Typed as plain strings so that includes accepts
 * whatever page name the tile has.
 */
const cartPages: string[] = [PageName.CARTSIDEBAR, PageName.BASKETOVERLAY, PageName.SUMMARY];
const templatePages: string[] = [PageName.ORDERTEMPLATES, PageName.ORDERSUGGESTIONS];

/** What is wrong with a line, below it. */
@Component({
  selector: 'kav-tile-alerts',
  imports: [LineAlert],
  template: `
    @for (error of errors(); track error.errorCode) {
      <kav-line-alert [error]="error" [itemId]="tile.record().id" />
    }
  `,
  host: { class: 'product__alerts', '[hidden]': '!errors().length' },
})
export class TileAlerts {
  protected readonly tile = inject(Tile);

  protected readonly errors = computed((): CartValidationError[] => {
    const isOnline = this.tile.context.isOnline();
    const ofState = this.codesOfState();
    // Price changes are dropped here because priceError adds them under its own conditions. In the
    // cart sidebar a client-side 'KavOutOfStockFromCart' pushes out the server's
    // 'UnavailableError'; the summary has no client codes, so there the server's error stays.
    const ofServer = lineErrors(this.tile.record(), { isOnline }).filter(
      (error) => !isPriceChange(error) && !(ofState.length && missing.includes(error.errorCode)),
    );
    return [
      ...(cartPages.includes(this.tile.pageName()) ? ofServer : []),
      ...ofState.map((errorCode) => ({ errorCode })),
      ...this.priceError(),
    ];
  });

  private codesOfState(): string[] {
    const { context, stock } = this.tile;
    const page = this.tile.pageName();
    if (page === PageName.SUMMARY) return [];
    // Offline, stock is not judged, and a gift is never reported as missing.
    const isMissing = context.isOnline() && !stock.isOrderable() && !this.tile.record().isGift;
    if (templatePages.includes(page)) return isMissing ? ['KavOutOfStock'] : [];
    if (!this.tile.isCartSidebarItem()) return [];
    const isAtLimit = this.tile.isAtLimit();
    // The limit outranks missing stock, so the two are not reported together. An inactive product
    // is told in addition to either.
    const codes = {
      KavOutOfStockFromCart: isMissing && !isAtLimit,
      KavReachedLimitFromCart: isAtLimit && context.features.ValidateProductLimitOrderQuantity,
      KavInactiveProductInCart: context.isOnline() && this.tile.isInactive(),
    };
    return Object.entries(codes).flatMap(([code, holds]) => (holds ? [code] : []));
  }

  private priceError(): CartValidationError[] {
    const { appSettings, configuration, features } = this.tile.context;
    const page = this.tile.pageName();
    // A template page doesn't count as a cart, even if its tile is a sidebar item. The setting
    // that hides price changes applies to the cart alone; the summary shows them regardless,
    // unless prices are simulated.
    const isCart = this.tile.isCartSidebarItem() && !templatePages.includes(page);
    const isShown =
      (page === PageName.SUMMARY || (isCart && !appSettings().hidePriceChangeError)) &&
      !simulatesPrices(configuration, features);
    const error = this.tile.priceError();
    return isShown && error ? [error] : [];
  }
}
