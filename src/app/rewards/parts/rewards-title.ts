/*
 * Puts the outlet's tier and points beside a page's heading, both taken from the store rather than
 * from the host. The tier is left out under GotItIntegration and on pages that announce more about
 * it through tierFollows. The points appear only on screens below the wide size, and only once
 * there is an account.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { selectLoyaltyStatement } from '#app/loyalty/index';
import { Icon } from '#app/ui/icon/icon';
import { NoTooltip } from '#app/ui/no-tooltip';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { TierStatus } from '../badges/tier-status';

/** The title of a rewards page with the outlet's tier, and with its points where the header does not show them. */
@Component({
  selector: 'kav-rewards-title',
  hostDirectives: [NoTooltip],
  imports: [CurrencyFormatPipe, Icon, TierStatus, TranslatePipe],
  template: `
    <h1>{{ title() | translate }}</h1>
    <span class="account">
      @if (!isGotIt && !tierFollows()) {
        <kav-tier-status />
      }
      @if (!isWide() && statement()) {
        <span class="account__balance">
          <kav-icon name="rewards" />
          <span class="visually-hidden">{{ 'rewards.your-points' | translate }}</span>
          {{ balance() | currencyFormat: format() }}
        </span>
      }
    </span>
  `,
  styles: `
    .account {
      display: flex;
      gap: var(--space-4);
    }
    .account__balance {
      display: inline-flex;
      align-items: center;
      gap: var(--space-1);
      font-weight: var(--weight-heavy);
    }
  `,
  host: { class: 'page__title-row' },
})
export class RewardsTitle {
  private readonly store = inject(Store);
  /**
   * The template asks for this and not for the balance, so an account with 0 points shows its 0
   * while a missing account shows no points at all.
   */
  protected readonly statement = this.store.selectSignal(selectLoyaltyStatement);

  /** A translation key. */
  readonly title = input.required<string>();
  /** The page says more about the tier. */
  readonly tierFollows = input(false, { transform: booleanAttribute });

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  /**
   * A plain value, read once when the component is created, whereas the width, format and balance
   * around it are signals that the template has to call.
   */
  protected readonly isGotIt = inject(FeaturesService).GotItIntegration;
  protected readonly format = this.store.selectSignal(selectLoyaltyCurrencyFormat);
  /**
   * The 0 also stands in for a statement that comes without a balance.
   */
  protected readonly balance = computed(() => this.statement()?.balance ?? 0);
}
