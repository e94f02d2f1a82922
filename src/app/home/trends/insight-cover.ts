/*
 * Shows a video player when the insight has a youtubeVideoUrl, and otherwise a plain box with a
 * banner as its background. The width signal chooses between the desktop and the mobile banner, so
 * the picture follows the screen.
 */
import { Component, inject, input } from '@angular/core';
import type { Insight } from '#app/api/marketing/types';
import { SafeStyleUrlPipe } from '#app/ui/pipes/safe-style-url';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { NxVideoComponent } from '#app/ui/video/video';

/** The video of an article, or its picture. */
@Component({
  selector: 'kav-insight-cover',
  imports: [NxVideoComponent, SafeStyleUrlPipe],
  template: `
    @if (insight().youtubeVideoUrl; as address) {
      <kav-theme-nx-video [url]="address" />
    } @else {
      <div
        class="picture"
        [style.background-image]="
          (isWide() ? insight().desktopBannerUrl : insight().mobileBannerUrl) | safeStyleUrl
        "
      ></div>
    }
  `,
  styles: `
    .picture {
      block-size: 100%;
      min-block-size: 7rem;
      background: center / contain no-repeat;
    }
    kav-theme-nx-video {
      position: relative;
      z-index: var(--layer-raised);
    }
  `,
})
export class InsightCover {
  readonly insight = input.required<Insight>();
  /**
   * Kept uncalled, because the template calls it: the banner is then chosen anew when the screen
   * changes, not once at creation.
   */
  protected readonly isWide = inject(ScreenDimensionService).upLg;
}
