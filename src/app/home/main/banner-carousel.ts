import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { CarouselBanner } from '#app/api/marketing/types';
import { AnalyticService } from '#app/core/analytics/index';
import {
  carouselsPending,
  Countdown,
  selectCarouselBanners,
  selectCarouselsPending,
} from '#app/marketing/index';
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
  private readonly store = inject(Store);
  private readonly all = this.store.selectSignal(selectCarouselBanners);

  protected readonly isPending = this.store.selectSignal(selectCarouselsPending);
  protected readonly isWide = inject(ScreenDimensionService).upSm;
  protected readonly banners = computed(() => this.all().filter(({ isActive }) => isActive));

  constructor() {
    this.store.dispatch(carouselsPending());
  }

  protected tracking(text = ''): string {
    return trackingData('Link_click', text, 'Home');
  }

  protected reportView(index: number): void {
    const banner = this.banners()[index];
    if (banner) this.analyticService.sendPromoViewEventInfo(banner);
  }

  protected reportClick(banner: CarouselBanner): void {
    this.analyticService.sendPromoClickEventInfo(banner);
  }
}
