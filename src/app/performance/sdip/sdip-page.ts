/*
 * Reads the sales incentive of the signed-in user's outlet and holds the state of the page around
 * it. The constructor takes the outlet id from the store, puts it in a signal and starts the read,
 * whose callback gets the id from that signal. The answer feeds the percentage, while the open tab
 * and the opened sections are state of the page alone.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { SdipStatisticsByGroup } from '#app/api/sales-incentive/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PageRead } from '#app/ui/page-read';
import { injectPercent } from '#app/ui/pipes/percent';
import { Progress } from '#app/ui/progress/progress';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { Tabs } from '#app/ui/tabs/tabs';
import { PerfBox } from '../figures/perf-box';
import { PerformanceService } from '../performance-service';
import { IncentiveHistory } from './incentive-history';
import { injectQuarters, percentOf } from './incentive-texts';
import { VolumeList } from './volume-list';

/** How far the outlet has come in this quarter's sales incentive, and what the last ones brought. */
@Component({
  selector: 'kav-sdip-page',
  imports: [
    BackButton,
    BasePage,
    FailedLoad,
    IncentiveHistory,
    PageContent,
    PageSidebar,
    PerfBox,
    Progress,
    Tabs,
    TranslatePipe,
    VolumeList,
  ],
  templateUrl: './sdip-page.html',
})
export class SdipPage {
  private readonly modalService = inject(ModalService);
  private readonly performanceService = inject(PerformanceService);
  protected readonly isWide = inject(ScreenDimensionService).upLg;

  private readonly outletId = signal('');
  /**
   * The callback reads the signal each time it runs, so a repeated load asks for the outlet that
   * was set last.
   */
  protected readonly incentive = new PageRead(() => this.performanceService.readIncentive(this.outletId()));
  /**
   * Stays 0 until there is an answer with a percentage. A fraction of 0.8766 gives 87.7.
   */
  protected readonly percent = computed(() => percentOf(this.incentive.answer()?.pecentage ?? 0));

  protected readonly tabs = [
    { id: 'sales', title: 'account.performance.sdip.sales' },
    { id: 'history', title: 'account.performance.sdip.history' },
  ];
  /**
   * Has to be one of the ids in the tabs above.
   */
  protected readonly tab = signal('sales');
  protected readonly isVolumesOpen = signal(true);
  protected readonly isGroupsOpen = signal(true);
  protected readonly percentText = injectPercent();
  protected readonly quarterOf = injectQuarters();

  /**
   * Called without an argument, takeUntilDestroyed needs an injection context, which the
   * constructor is. It ends the subscription with the page, so a late outlet id starts no read for
   * a page that is gone.
   */
  constructor() {
    inject(Store)
      .select(selectAuthUser)
      .pipe(
        map((user) => user?.outlet?.id),
        firstTruthy(),
        takeUntilDestroyed(),
      )
      .subscribe((outletId) => {
        // Goes before the load, which gets no argument and would otherwise ask for the previous
        // id.
        this.outletId.set(outletId);
        this.incentive.load();
      });
  }

  protected openSdipGroupDetail(groupData: SdipStatisticsByGroup): void {
    this.modalService.toggleModal(ModalId.sdipGroupDetail, true, { groupData });
  }
}
