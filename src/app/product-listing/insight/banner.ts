/*
 * Draws both pictures of one item as backgrounds and leaves it to the page__wide and page__narrow
 * classes which of them is seen. Each address passes through safeStyleUrl before it is bound as a
 * style.
 */
import { Component, input } from '@angular/core';
import type { SuggestedInsightItem } from '#app/api/marketing/types';
import { SafeStyleUrlPipe } from '#app/ui/pipes/safe-style-url';

/** The picture of a trend or a promotion, one for wide screens and one for narrow ones. */
@Component({
  selector: 'kav-banner',
  imports: [SafeStyleUrlPipe],
  template: `
    <span [attr.data-title]="bannerData().name" [class]="'banner banner--' + modifier()">
      <span
        class="picture page__wide"
        [style.background-image]="bannerData().desktopBannerUrl | safeStyleUrl"
      ></span>
      <span
        class="picture page__narrow"
        [style.background-image]="bannerData().mobileBannerUrl | safeStyleUrl"
      ></span>
    </span>
  `,
  styles: `
    .banner,
    .picture {
      display: block;
    }
    .picture {
      block-size: 7rem;
      background: center / cover;
    }
  `,
})
export class Banner {
  readonly bannerData = input.required<SuggestedInsightItem>();
  /**
   * Ends the class name, so "main" gives "banner banner--main".
   */
  readonly modifier = input('main');
}
