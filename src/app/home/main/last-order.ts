import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { HomePageWidgetType } from '#app/api/cms/types';
import type { Order } from '#app/api/orders/types';
import { CustomerPermission, PermissionsService } from '#app/auth/index';
import { cartAddPreviousOrder } from '#app/cart/index';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { selectLatestOrder, selectLatestOrdersFetchStatus } from '#app/order-history/index';
import { selectWidgetSet } from '#app/marketing/index';
import { ProductImage } from '#app/products/index';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { DateFormatPipe } from '#app/ui/pipes/date-format';

const shownPictures = 4;

/** The latest order, to look at or to order again. */
@Component({
  selector: 'kav-last-order',
  imports: [ButtonComponent, CurrencyFormatPipe, DateFormatPipe, ProductImage, RouterLink, TranslatePipe],
  templateUrl: './last-order.html',
  styleUrl: './last-order.css',
})
export class LastOrder {
  private readonly store = inject(Store);
  private readonly latestOrder = this.store.selectSignal(selectLatestOrder);
  private readonly widgetSet = this.store.selectSignal(selectWidgetSet);
  private readonly canReadPrices = toSignal(
    inject(PermissionsService).checkPermission(CustomerPermission.PricingRead),
    { initialValue: false },
  );

  protected readonly isFetched = this.store.selectSignal(selectLatestOrdersFetchStatus);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly settings = this.store.selectSignal(selectStoreSettings);
  protected readonly order = computed(() => this.latestOrder()[0]);
  /** The brewer may have named this part of the page. */
  protected readonly title = computed(
    () =>
      this.widgetSet()?.widgets.find(({ type }) => type === HomePageWidgetType.InsightAndLatestOrder)
        ?.latestOrderTitle,
  );
  protected readonly pictures = computed(() =>
    (this.order()?.items ?? []).filter(({ isGift }) => !isGift).slice(0, shownPictures),
  );
  protected readonly more = computed(
    () => (this.order()?.items ?? []).filter(({ isGift }) => !isGift).length - this.pictures().length,
  );
  protected readonly showsTotal = computed(
    () => this.canReadPrices() && !this.settings()?.hideTotalAmountFromOrdersList,
  );
  protected readonly tracking = trackingData('link_click', 'Latest Order', 'Home');

  protected orderAgain({ id }: Order): void {
    this.store.dispatch(cartAddPreviousOrder({ id, route: '/cart' }));
  }
}
