/*
 * Draws a warning for two states of the loyalty contract, with a link to call support where the
 * settings hold a number. It has no inputs and reads the store itself, so a page only has to place
 * it and the warning follows the account.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#app/core/config/environment';
import { selectSupportPhone } from '#app/core/settings/selectors';
import { selectLoyaltyStatement } from '#app/loyalty/index';
import { AlertComponent } from '#app/ui/alert/alert';

/** Why an outlet cannot spend its points, and whom it can call. */
@Component({
  selector: 'kav-contract-warning',
  imports: [AlertComponent, TranslatePipe],
  template: `
    @if (text(); as text) {
      <kav-alert [message]="{ type: 'warning' }">
        {{ text | translate: programme }}
        @if (supportPhone(); as phone) {
          <a class="reach" dir="ltr" [href]="'tel:' + phone">{{ phone }}</a>
        }
      </kav-alert>
    }
  `,
  styles: `
    kav-alert {
      display: block;
      margin-block-end: var(--space-4);
    }
    a {
      margin-inline: var(--space-1);
      white-space: nowrap;
    }
  `,
})
export class ContractWarning {
  private readonly store = inject(Store);
  private readonly statement = this.store.selectSignal(selectLoyaltyStatement);
  /**
   * Handed to the translate pipe as the values that fill the placeholders of the text.
   */
  protected readonly programme = environment.loyaltyStatement;
  protected readonly supportPhone = this.store.selectSignal(selectSupportPhone);
  /**
   * The status becomes the end of the translation key, so blocked gives
   * rewards.membership-info.status-blocked. Only these two are let through; a further status needs
   * a translation of its own first.
   */
  protected readonly text = computed(() => {
    const status = this.statement()?.contractStatus;
    return status === 'blocked' || status === 'cancelled' ? `rewards.membership-info.status-${status}` : '';
  });
}
