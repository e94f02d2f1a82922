/*
 * Shows a translated notice on the pages that the country's rules name, until the user closes it.
 * The address is a signal, so the notice appears and disappears with navigation. Closing is held
 * twice: in a signal for this banner and in session storage for banners created later in the same
 * tab.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { StandingPage } from '#app/core/router-state/standing-page';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';

/** What a country tells its customers on top of some pages. */
@Component({
  selector: 'kav-title-banner',
  imports: [Icon, TranslatePipe],
  template: `
    @if (isShown()) {
      <div class="page__banner">
        <span>{{ 'shared.modals.banner.plp-title' | translate }}</span>
        @if (isClosable) {
          <button
            class="button button--no-border button--icon-only"
            type="button"
            [attr.aria-label]="'ui.modal.close' | translate"
            [attr.data-tracking]="tracking"
            (click)="close()"
          >
            <kav-icon name="close" />
          </button>
        }
      </div>
    }
  `,
})
export class TitleBanner {
  private readonly rules = injectCountryRules();
  private readonly url = inject(StandingPage).url;
  /**
   * Only the text 'true' counts as closed; a missing entry gives null and leaves the banner open.
   */
  private readonly isClosed = signal(sessionStorage.getItem(StorageKey.bannerclose) === 'true');

  /**
   * This removes the button only. A closing already stored in the session still hides the banner.
   */
  protected readonly isClosable = !this.rules.keepsBannerOpen;
  protected readonly tracking = trackingData('icon_click', 'X', 'modal');
  /**
   * Pages are matched by substring, so a short entry can match more addresses than meant. A
   * country without a list yields undefined, which hides the banner.
   */
  protected readonly isShown = computed(
    () => !this.isClosed() && this.rules.pagesWithBanner?.some((page) => this.url().includes(page)),
  );

  protected close(): void {
    this.isClosed.set(true);
    sessionStorage.setItem(StorageKey.bannerclose, 'true');
  }
}
