import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, inject, input, TemplateRef } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCart } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { StandingPage } from '#app/core/router-state/standing-page';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { DepotSelector } from '#app/outlet-and-depot/index';
import { CatalogView } from './catalog-view';
import { PageSidebar } from './page-slots';
import { SimulationBanner } from './simulation-banner';
import { TitleBanner } from './title-banner';

const selectMinimumValueWarning = createSelector(selectCart, ({ validationWarnings = [] }) => {
  const [first] = validationWarnings;
  return first?.warningCode === 'KavMinimumOrderValueWarning' ? first : null;
});

/**
 * Lays out a page: `kav-back-button` in the bar, `kav-content`, a template `kav-sidebar`, and what declares itself as
 * `payment` (above all) or `pageBottom` (wide screens only). Anything else between its tags is not shown.
 */
@Component({
  selector: 'kav-base-page',
  imports: [AlertComponent, NgTemplateOutlet, SimulationBanner, TitleBanner, TranslatePipe, DepotSelector],
  templateUrl: './base-page.html',
})
export class BasePage {
  private readonly features = inject(FeaturesService);
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);
  private readonly url = inject(StandingPage).url;

  readonly showOrderSimulationSuccess = input(false);
  readonly showOrderSimulationError = input(false);
  readonly showOrderSimulationSuccessGR = input(false);
  readonly errorMessageInBanner = input<readonly string[]>();
  readonly warningMessageInBanner = input<readonly string[]>();
  /** For narrow screens, which show no sidebar unless asked to. */
  readonly isMobileSidebarVisible = input(false);
  readonly isMobileBarHidden = input(false);
  readonly isNoSideBar = input<boolean>();
  /** The filters of the product grid stay below the header, or slide away while the page scrolls down. */
  readonly isGridStickyFilters = input(false);
  readonly isGridStickyFiltersClosing = input(false);

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly minimumValueWarning = inject(Store).selectSignal(selectMinimumValueWarning);
  protected readonly hasBar = computed(() => {
    const hasFiltersInItsPlace = this.features.EnableAdvancedFilters && this.url().includes('/brands/all');
    return this.isWide() ? !hasFiltersInItsPlace : !this.isMobileBarHidden();
  });
  protected readonly hasStickyBar = computed(
    () => this.url().includes('/brands/') && Boolean(this.storeSettings()?.showSearchProductsBar),
  );
  /** On wide screens the header has it. */
  protected readonly hasDistributor = computed(
    () =>
      !this.isWide() &&
      this.url().includes('/brands') &&
      this.features.BuildFulfillmentCentersUsingOutletStores &&
      !this.features.EnableAdvancedFilters,
  );
  /** Beside the product grid the column is wider. */
  protected readonly hasWideSidebar = inject(CatalogView).isGrid;
  private readonly sidebar = contentChild(PageSidebar, { read: TemplateRef });
  protected readonly shownSidebar = computed(() =>
    (this.isWide() || this.isMobileSidebarVisible()) && !this.isNoSideBar() ? this.sidebar() : undefined,
  );
}
