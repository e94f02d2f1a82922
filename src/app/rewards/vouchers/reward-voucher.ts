import { Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { EVoucher } from '#app/api/vouchers/types';
import { writeDay } from '#app/core/dates/date-reading';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { FiltersComponent } from '#app/ui/filters/filters';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PageRead } from '#app/ui/page-read';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { RewardsService } from '../parts/rewards-service';

/** The vouchers for other shops that the outlet has got for its points. */
@Component({
  selector: 'app-reward-voucher',
  imports: [
    BackButton,
    BasePage,
    CurrencyFormatPipe,
    EmptyState,
    FailedLoad,
    FiltersComponent,
    Icon,
    PageContent,
    TranslatePipe,
  ],
  templateUrl: './reward-voucher.html',
  styleUrl: './reward-voucher.css',
})
export class RewardVoucher {
  private readonly modalService = inject(ModalService);
  private readonly rewardsService = inject(RewardsService);
  private readonly textOf = injectTexts();

  protected readonly datePattern = countryDatePattern();
  protected readonly writeDay = writeDay;
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly format = inject(Store).selectSignal(selectCurrencyFormat);
  protected readonly vouchers = new PageRead(() => this.rewardsService.getVouchers());
  protected readonly status = signal('available');
  protected readonly filters = computed(() =>
    (['available', 'used'] as const).map((name) => ({
      name,
      value: name,
      label: this.textOf(`rewards.reward-voucher.${name}`),
    })),
  );
  protected readonly checked = computed(() => this.filters().filter(({ name }) => name === this.status()));
  protected readonly shown = computed(() =>
    this.vouchers.answer()?.filter(({ status }) => status.toLowerCase() === this.status()),
  );

  constructor() {
    this.vouchers.load();
  }

  protected showTerms(product: EVoucher): void {
    this.modalService.toggleModal(ModalId.rewardVoucherTC, true, { product });
  }
}
