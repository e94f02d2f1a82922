/*
 * Links the page of current promotions with the page of past ones. On a small screen both appear
 * as tabs with the present one marked, otherwise there is a single link to the other page. The
 * routes are fixed here, and the page in use is told by the `isHistory` input, not read from the
 * router.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/** Leads between what is on offer and what was: by two tabs on a phone, else by a link to the other page. */
@Component({
  selector: 'kav-promotion-type-selection',
  imports: [RouterLink, TranslatePipe],
  template: `
    @if (isPhone()) {
      <nav class="tabs">
        <div class="tabs__strip">
          <a
            class="tabs__tab"
            routerLink="/promotions"
            [attr.aria-current]="isHistory() ? null : 'page'"
            [class.tabs__tab--active]="!isHistory()"
            >{{ 'marketing.promotions.active-campaign' | translate }}</a
          >
          <a
            class="tabs__tab"
            routerLink="/promotions/history"
            [attr.aria-current]="isHistory() ? 'page' : null"
            [class.tabs__tab--active]="isHistory()"
            >{{ 'marketing.promotions.history' | translate }}</a
          >
        </div>
      </nav>
    } @else {
      <a
        class="button button--rectangle-large button--light"
        [routerLink]="isHistory() ? '/promotions' : '/promotions/history'"
      >
        <span class="button__caption">{{
          (isHistory() ? 'marketing.promotions.active-campaign' : 'marketing.promotions.history') | translate
        }}</span>
      </a>
    }
  `,
  styles: `
    :host {
      min-inline-size: 0;
    }
  `,
})
export class PromotionNavigation {
  /**
   * The layout is chosen in the template and not by styles, so only one of the two sets of links
   * is in the document at a time.
   */
  protected readonly isPhone = inject(ScreenDimensionService).downSm;
  /** The page that it stands on. */
  readonly isHistory = input(false);
}
