/*
 * Shows hero banners for the sister product, with a link to its app. Banners come from the same
 * store selection as the ordinary carousel, but pass only on the home page of a country with the
 * feature, and only when active and titled. Links to the app go through the sister product
 * service, both when they are built and when they are followed.
 */
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { CarouselBanner } from '#app/api/marketing/types';
import { AnalyticService } from '#app/core/analytics/index';
import { SisterProductLink } from '#app/core/device/sister-product-link';
import { FeaturesService } from '#app/core/features/features-service';
import { pathOf } from '#app/core/routing/path-of';
import { selectCarouselBanners } from '#app/marketing/index';
import { Carousel } from '#app/ui/carousel/carousel';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { TargetLink } from '../target-link';

/** Invites to the sister product, where a country offers it. */
@Component({
  selector: 'kav-overlay-carousel-ovaro',
  imports: [Carousel, TargetLink, TranslatePipe],
  templateUrl: './hero-banners.html',
  styleUrl: './hero-banners.css',
})
export class HeroBanners {
  /**
   * All carousel banners, including inactive ones and those without a hero title; the filter below
   * sorts them out.
   */
  private readonly all = inject(Store).selectSignal(selectCarouselBanners);
  private readonly sisterProductLink = inject(SisterProductLink);
  /** Where another page is the home page, this one is that of orders. */
  private readonly isHomePage =
    pathOf(inject(Router).url) === '/home' && inject(FeaturesService).OvaroEnabledOpco;

  protected readonly analyticService = inject(AnalyticService);
  protected readonly isWide = inject(ScreenDimensionService).upSm;
  /**
   * The page check is made once, when the component is created, while the list keeps following the
   * store. A banner with an empty title is dropped like one without any.
   */
  protected readonly banners = computed(() =>
    this.isHomePage ? this.all().filter(({ heroBannerTitle, isActive }) => isActive && heroBannerTitle) : [],
  );

  /**
   * Reports the click first, then leaves the event and the link to the service.
   */
  protected openApp(event: Event, link: string): void {
    this.analyticService.heroBannerButtonClick('Download Now');
    this.sisterProductLink.follow(event, link);
  }

  /** To the app, wherever it is to be had. */
  protected appLink({ buttonTwoLink = '' }: CarouselBanner): string | undefined {
    // Accepts only absolute web addresses, in upper or lower case. A relative path such as "/app",
    // or no link at all, gives undefined.
    return /^https?:\/\//i.test(buttonTwoLink) ? this.sisterProductLink.get(buttonTwoLink) : undefined;
  }
}
