/*
 * Shows a tracked order with its map, arrival window and time left. The resolver puts the order
 * into the route data, a linked signal takes it from there, and the requests started by keepFresh
 * overwrite it with later states. Map, window and time left are computed from that one signal, so
 * a refresh reaches them without further steps.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { DomSanitizer } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, map } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { currentMinute } from '#app/core/dates/current-minute';
import { webAddress } from '#app/core/navigation/web-address';
import { leftToRight } from '#app/core/text/string-helpers';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import {
  hasEnded,
  injectTimeLeft,
  OrderInformer,
  OrderService,
  OrderStatusBadge,
} from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { Icon } from '#app/ui/icon/icon';
import { keepFresh } from '#app/ui/keep-fresh';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { arrivalWindow } from './arrival';

/** Where the truck with an order is, when it comes and how to reach its driver. */
@Component({
  selector: 'app-track-order-page',
  imports: [
    BackButton,
    BasePage,
    Icon,
    MarkedText,
    OrderInformer,
    OrderStatusBadge,
    PageContent,
    PageSidebar,
    TranslatePipe,
  ],
  templateUrl: './track-order-page.html',
  styleUrl: './track-order-page.css',
})
export class TrackOrderPage {
  private readonly timeLeft = injectTimeLeft();
  private readonly sanitizer = inject(DomSanitizer);

  protected readonly hasEnded = hasEnded;
  protected readonly leftToRight = leftToRight;
  protected readonly outletNames = inject(OutletNames);
  private readonly minute = currentMinute();
  /**
   * The route replays its data on subscription, so requireSync holds and there is an order from
   * the start. The key is the one under which the routes resolve it.
   */
  private readonly found = toSignal(inject(ActivatedRoute).data.pipe(map((data) => data['order'] as Order)), {
    requireSync: true,
  });
  /**
   * A refresh may overwrite this, yet it returns to the resolver's order when the route brings a
   * new one.
   */
  protected readonly order = linkedSignal(() => this.found());
  /**
   * A step of its own, since a computed value that stays equal wakes nothing behind it. An order
   * read anew with the same link leaves the map untouched; otherwise a new resource URL object
   * would load the frame again.
   */
  private readonly trackingLink = computed(() => webAddress(this.order().deliveryTrackingLink));
  /** Only a page of the web may stand in the frame, and it stays there while the order is read anew. */
  protected readonly map = computed(() => {
    // The bypass turns off Angular's own check, so nothing but the result of webAddress may reach
    // it.
    const address = this.trackingLink();
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  });
  private readonly estimate = computed(() => this.order().estimatedTimeArrival?.value);
  protected readonly window = computed(() => {
    const estimate = this.estimate();
    return estimate && arrivalWindow(estimate);
  });
  /**
   * Reading the minute lets the time left move on between refreshes too.
   */
  protected readonly left = computed(() => {
    const estimate = this.estimate();
    return estimate ? this.timeLeft(estimate, this.minute().getTime()) : null;
  });

  constructor() {
    const orderService = inject(OrderService);
    // inject() and takeUntilDestroyed() without an argument need an injection context, so both are
    // called here in the constructor and not within the callback.
    const destroyed = takeUntilDestroyed<Order>();
    // Whoever waits for the truck looks here again and again. The last word stands where none comes.
    keepFresh(() =>
      orderService
        .getOrderNow(this.order().number)
        .pipe(
          catchError(() => EMPTY),
          destroyed,
        )
        .subscribe((order) => this.order.set(order)),
    );
  }
}
