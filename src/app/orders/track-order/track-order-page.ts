import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DomSanitizer } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { webAddress } from '#app/core/navigation/web-address';
import { leftToRight } from '#app/core/text/string-helpers';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { injectTimeLeft, OrderInformer } from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { arrivalWindow } from './arrival';

/** Where the truck with an order is, when it comes and how to reach its driver. */
@Component({
  selector: 'app-track-order-page',
  imports: [BackButton, BasePage, Icon, MarkedText, OrderInformer, PageContent, PageSidebar, TranslatePipe],
  templateUrl: './track-order-page.html',
  styleUrl: './track-order-page.css',
})
export class TrackOrderPage {
  private readonly timeLeft = injectTimeLeft();
  private readonly sanitizer = inject(DomSanitizer);

  protected readonly leftToRight = leftToRight;
  protected readonly order = toSignal(
    inject(ActivatedRoute).data.pipe(map((data) => data['order'] as Order)),
    { requireSync: true },
  );
  /** Only a page of the web may stand in the frame. */
  protected readonly map = computed(() => {
    const address = webAddress(this.order().deliveryTrackingLink);
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  });
  private readonly estimate = computed(() => this.order().estimatedTimeArrival?.value);
  protected readonly window = computed(() => {
    const estimate = this.estimate();
    return estimate && arrivalWindow(estimate);
  });
  protected readonly left = computed(() => {
    const estimate = this.estimate();
    return estimate ? this.timeLeft(estimate) : null;
  });
}
