/*
 * Builds the portal's first page from a heading part and the tiles below it. A feature flag picks
 * the heading: a banner carousel with a title for screen readers, or a welcome with the user's
 * name. The tiles load on their own, so neither banners nor user hold them up.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { of } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { BannerCarousel } from '#app/home/index';
import { BasePage, PageContent } from '#app/layout/index';
import { Icon } from '#app/ui/icon/icon';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';
import { HomeContents } from './home-contents';
import { PortalTiles } from './portal-tiles';

/** Where a distributor's day begins: what has come in, and the way there. */
@Component({
  selector: 'kav-distributor-home-page',
  imports: [BannerCarousel, BasePage, Icon, PageContent, PortalTiles, SvgPathPipe, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-content>
        @if (hasBanners) {
          <h1 class="visually-hidden">{{ 'shared.nav.distributor-home' | translate }}</h1>
          <kav-banner-carousel [banners]="banners()" />
        } @else if (userName(); as userName) {
          <header class="welcome">
            <kav-icon modifier="icon--l" name="distributor" />
            <h1>{{ 'distributor.distributor-home-page.title' | translate: { userName } }}</h1>
            <img alt="" [src]="'illustration-distributor.svg' | svgPath" />
          </header>
        }
        <kav-distributor-main-tiles />
      </kav-content>
    </kav-base-page>
  `,
  styleUrl: './home-page.css',
})
export class HomePage {
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /**
   * Has to stand above `banners`, because fields are set in order and the next one reads it.
   */
  protected readonly hasBanners = inject(FeaturesService).DisplayCarouselBannerInDistributorPortal;
  /**
   * With the flag off, `HomeContents` is not injected here and no banners are requested. The list
   * is empty until the answer comes, and stays so when the request fails.
   */
  protected readonly banners = toSignal(this.hasBanners ? inject(HomeContents).banners() : of([]), {
    initialValue: [],
  });
  /**
   * Undefined without a user, in which case the template leaves the welcome out.
   */
  protected readonly userName = computed(() => this.user()?.userName);
}
