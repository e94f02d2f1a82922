/*
 * Reads the mechanics once when the page is created and shows one of three states: a failure with
 * another try, an accordion with the items, or nothing while there is no answer or an empty one.
 * Another try runs the same load as the constructor. The template inside the accordion adds a
 * button that leads to the shop.
 */
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { OpcoInfo } from '#app/profile/index';
import { AccordionComponent } from '#app/ui/accordion/accordion';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PageRead } from '#app/ui/page-read';
import { RewardsService } from '../parts/rewards-service';
import { RewardsTitle } from '../parts/rewards-title';
import { askForRewardTerms } from '../terms/ask-for-terms';

/** Explains how points are earned and spent. */
@Component({
  selector: 'app-reward-mechanics',
  imports: [
    AccordionComponent,
    BackButton,
    BasePage,
    ButtonComponent,
    FailedLoad,
    OpcoInfo,
    PageContent,
    PageSidebar,
    RewardsTitle,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button backLink="/rewards" />
      <kav-content>
        <kav-rewards-title title="rewards.reward-mechanics.title" />
        @if (mechanics.hasFailed()) {
          <kav-failed-load pageName="Rewards mechanics" (tryAgain)="mechanics.load()" />
        } @else if (items().length) {
          <kav-accordion
            less="rewards.reward-mechanics.see-less"
            more="rewards.reward-mechanics.see-more"
            [items]="items()"
          >
            <ng-template>
              <kav-button
                buttonType="button"
                modifier="rounded bordered"
                pageName="Rewards mechanics"
                [caption]="'rewards.reward-mechanics.redeem-points' | translate"
                (kavClick)="router.navigateByUrl('/rewards/shop')"
              />
            </ng-template>
          </kav-accordion>
        }
      </kav-content>
      <ng-template kav-sidebar>
        <kav-opco-info />
      </ng-template>
    </kav-base-page>
  `,
  styles: `
    kav-button {
      display: block;
      margin-block-start: var(--space-4);
    }
  `,
})
export class RewardMechanics {
  private readonly rewardsService = inject(RewardsService);
  protected readonly router = inject(Router);
  /**
   * Gets a function and not an Observable, so that getMechanics can be called afresh for another
   * try.
   */
  protected readonly mechanics = new PageRead(() => this.rewardsService.getMechanics());
  /**
   * Without an answer this is an empty list, which keeps the accordion away. The accordion expects
   * a description, so htmlContent is handed over under that name and the other fields of a
   * mechanic are dropped.
   */
  protected readonly items = computed(() =>
    (this.mechanics.answer() ?? []).map(({ title, htmlContent }) => ({ title, description: htmlContent })),
  );

  constructor() {
    // Takes no arguments, so any service it needs has to be injected, which works during
    // construction but not in a later callback.
    askForRewardTerms();
    this.mechanics.load();
  }
}
