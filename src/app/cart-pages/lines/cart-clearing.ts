import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { cartClearWithApiRequest, cartOfflineClear, selectCartItems } from '#app/cart/index';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { isAppOnline } from '#app/core/settings/app-mode';

/** Empties the cart, on the server or on this device. */
@Service()
export class CartClearing {
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly store = inject(Store);
  private readonly lines = this.store.selectSignal(selectCartItems);

  clear(isCartPage: boolean): void {
    const lines = this.lines();
    this.itemLocationService.deleteProductUsingOutletId();
    if (isCartPage && lines.length) this.analyticService.sendDeleteAllFromCartEventInfo(lines);
    this.store.dispatch(isAppOnline() ? cartClearWithApiRequest() : cartOfflineClear());
  }
}
