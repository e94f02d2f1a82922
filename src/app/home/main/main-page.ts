import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { ordersLastPending } from '#app/orders/index';
import { OutletSelector, type UserOutlets } from '#app/outlet-and-depot/index';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { carouselsPending } from '../carousels/actions';
import { BannerCarousel } from './banner-carousel';
import { LastOrder } from './last-order';
import { OrderBanner } from './order-banner';
import { WidgetManager } from './widgets/widget-manager';

/** Where a customer's day begins: the last order, the offers, and what the brewer has put on the page. */
@Component({
  selector: 'kav-main-page',
  imports: [BannerCarousel, LastOrder, OrderBanner, OutletSelector, TranslatePipe, WidgetManager],
  template: `
    <h1 class="visually-hidden">{{ 'home.title' | translate }}</h1>
    @if (!isWide()) {
      @if (userOutlets(); as outlets) {
        <kav-outlet-selector [userOutlets]="outlets" />
      }
    }
    @if (hasOrderBanner) {
      <kav-order-banner class="main__order-banner" />
    }
    <div class="main__top">
      <kav-last-order />
      <kav-banner-carousel />
    </div>
    <kav-widget-manager class="main__widgets" />
  `,
  styleUrl: './main-page.css',
  host: { class: 'page main' },
})
export class MainPage {
  private readonly contact = inject(Store).selectSignal(selectUserContact);

  protected readonly hasOrderBanner = inject(FeaturesService).EnableHomePageActiveBanner;
  /** The header has the selector on wide screens. */
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly userOutlets = computed<UserOutlets | null>(() => {
    const contact = this.contact();
    return contact && { currentOutlet: contact.outlet, outlets: contact.outlets ?? [] };
  });

  constructor() {
    const store = inject(Store);
    store.dispatch(ordersLastPending());
    store.dispatch(carouselsPending());
  }
}
