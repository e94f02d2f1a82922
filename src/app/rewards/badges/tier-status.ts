/*
 * Draws the tier badge from two sources: the loyalty statement in the store and the service's
 * answer whether there are tiers. The badge stays away until both are there. The tier then gives
 * the medal, which is also part of the CSS class, and the name.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { LoyaltyService, selectLoyaltyStatement } from '#app/loyalty/index';
import { Icon } from '#app/ui/icon/icon';
import { injectTierNames } from './tier-names';

/**
 * Compared exactly, in capitals. Other tiers, such as 'PLATINUM', show their name without an icon.
 */
const tiersWithIcon = ['GOLD', 'SILVER', 'BRONZE'];

/** The outlet's tier, where the programme has tiers. */
@Component({
  selector: 'kav-tier-status',
  imports: [Icon],
  template: `
    @if (isShown()) {
      <span [class]="'tier ' + (medal() ? 'tier--' + medal() : '')">
        @if (medal()) {
          <kav-icon name="tier" />
        }
        {{ name() }}
      </span>
    }
  `,
  styleUrl: './tier-status.css',
})
export class TierStatus {
  private readonly statement = inject(Store).selectSignal(selectLoyaltyStatement);
  /**
   * Undefined until the service answers, which counts as no tiers.
   */
  private readonly hasTiers = toSignal(inject(LoyaltyService).loyaltyTiersEnable());
  private readonly tier = computed(() => this.statement()?.tier ?? '');

  protected readonly isShown = computed(() => Boolean(this.statement() && this.hasTiers()));
  protected readonly medal = computed(() =>
    tiersWithIcon.includes(this.tier()) ? this.tier().toLowerCase() : '',
  );
  private readonly nameOf = injectTierNames();
  /**
   * The server may send the word 'NULL' as a tier. Without this case it would be shown as 'Null'.
   */
  protected readonly name = computed(() => (this.tier() === 'NULL' ? '' : this.nameOf(this.tier())));
}
