/*
 * Asks for the points account and the banners by dispatching two pending actions when the page is
 * created, and from then on only reads. Store selectors, feature flags and the loyalty service
 * give the signals, and the tiles are computed from them, so they follow each change of account,
 * banners or settings by themselves. The request for the account has a method of its own, which
 * lets it be repeated without asking for the banners again.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { LoyaltyBanners } from '#app/api/cms/types';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { BasePage, PageContent } from '#app/layout/index';
import {
  loyaltyBannersPending,
  loyaltyPending,
  LoyaltyService,
  selectLoyaltyBanners,
  selectLoyaltyError,
  selectLoyaltyStatement,
} from '#app/loyalty/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { SafeStyleUrlPipe } from '#app/ui/pipes/safe-style-url';
import { ContractWarning } from '../parts/contract-warning';
import { RewardsTitle } from '../parts/rewards-title';
import { RewardsPointsModal } from './rewards-points-modal';
import { TierCard } from './tier-card';

/**
 * The order here is the order of the tiles. A name serves three times: as the key of the banner,
 * as the key in isShown and as the last part of the address, so shop leads to /rewards/shop and
 * has to match a path in the routes. The text is only the beginning of a translation key, hence
 * the dot at its end.
 */
const ways: { name: keyof LoyaltyBanners; picture: string; text: string }[] = [
  { name: 'voucher', picture: 'tile-vouchers', text: 'rewards.reward-voucher.' },
  { name: 'shop', picture: 'tile-rewards', text: 'rewards.reward-shop.' },
  { name: 'mechanics', picture: 'tile-templates', text: 'rewards.reward-mechanics.' },
  { name: 'history', picture: 'tile-history', text: 'rewards.reward-history.' },
];

/** Where the rewards begin: the outlet's tier, and the ways to earn, spend and follow up points. */
@Component({
  selector: 'app-rewards',
  imports: [
    BackButton,
    BasePage,
    ContractWarning,
    FailedLoad,
    Icon,
    PageContent,
    RewardsPointsModal,
    RewardsTitle,
    RouterLink,
    SafeStyleUrlPipe,
    TierCard,
    TranslatePipe,
  ],
  templateUrl: './rewards-page.html',
  styleUrl: './rewards-page.css',
})
export class RewardsPage {
  private readonly loyaltyService = inject(LoyaltyService);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly banners = this.store.selectSignal(selectLoyaltyBanners);
  private readonly hasBalance = toSignal(this.loyaltyService.loyaltyBalanceEnable());

  protected readonly isGotIt = inject(FeaturesService).GotItIntegration;
  protected readonly hasTiers = toSignal(this.loyaltyService.loyaltyTiersEnable());
  protected readonly statement = this.store.selectSignal(selectLoyaltyStatement);
  protected readonly error = this.store.selectSignal(selectLoyaltyError);

  protected readonly tiles = computed(() => {
    // Lists only the tiles that depend on something. Shop and mechanics are missing here, and the
    // ?? true below lets them through.
    const isShown: Partial<Record<keyof LoyaltyBanners, boolean>> = {
      voucher: this.isGotIt && !this.settings().hideMyVoucherAndRewardsShop,
      history: this.hasBalance(),
    };
    // A cancelled contract keeps the tiles in sight but takes their links away. A blocked one
    // keeps its links, as only spending is in question then.
    const isOver = this.statement()?.contractStatus === 'cancelled';
    return ways
      .filter(({ name }) => isShown[name] ?? true)
      .map(({ name, picture, text }) => ({
        banner: this.banners()?.[name],
        link: isOver ? null : `/rewards/${name}`,
        picture: `/assets/static/images/${picture}.svg`,
        text,
      }));
  });

  constructor() {
    this.load();
    this.store.dispatch(loyaltyBannersPending());
  }

  protected load(): void {
    this.store.dispatch(loyaltyPending());
  }
}
