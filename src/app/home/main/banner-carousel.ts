/*
 * Shows the active marketing banners in a carousel and reports views and clicks on them to
 * analytics. The parent supplies the banners and the pending state; this component only filters
 * and reports.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CarouselBanner } from '#app/api/marketing/types';
import { AnalyticService } from '#app/core/analytics/index';
import { Countdown } from '#app/marketing/index';
import { trackingData } from '#app/ui/bem';
import { Carousel } from '#app/ui/carousel/carousel';
import { SafeStyleUrlPipe } from '#app/ui/pipes/safe-style-url';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

import { TargetLink } from '../target-link';

/** The offers of the brewer, one at a time. Those without a target are pictures alone. */
@Component({
  selector: 'kav-banner-carousel',
  imports: [Carousel, Countdown, SafeStyleUrlPipe, TargetLink, TranslatePipe],
  templateUrl: './banner-carousel.html',
  styleUrl: './banner-carousel.css',
})
export class BannerCarousel {
  private readonly analyticService = inject(AnalyticService);

  readonly banners = input.required<readonly CarouselBanner[]>();
  readonly isPending = input(false);

  protected readonly isWide = inject(ScreenDimensionService).upSm;
  /**
   * Positions count within this filtered list, not the input: with an inactive banner first and
   * two active ones after it, index 0 is the second banner of the input.
   */
  protected readonly shown = computed(() => this.banners().filter(({ isActive }) => isActive));

  protected tracking(text = ''): string {
    // The text is optional, so a banner without one is still tracked, under an empty label.
    return trackingData('Link_click', text, 'Home');
  }

  protected reportView(index: number): void {
    const banner = this.shown()[index];
    // An index outside the list, as when no banner is active, finds nothing and is not reported.
    if (banner) this.analyticService.sendPromoViewEventInfo(banner);
  }

  protected reportClick(banner: CarouselBanner): void {
    this.analyticService.sendPromoClickEventInfo(banner);
  }
}
