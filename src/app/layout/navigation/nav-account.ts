import { Component, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { selectLoyaltyCurrencyFormat, selectOnline, selectSupport } from '#app/core/settings/selectors';
import { Icon } from '#app/ui/icon/icon';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { SignOut } from '../account-menu/sign-out';
import { rewardBalance } from './reward-balance';

/** What the header holds on wide screens and the menu on phones: points, settings, the way out. */
@Component({
  selector: 'kav-nav-account',
  imports: [CurrencyFormatPipe, Icon, RouterLink, TranslatePipe],
  templateUrl: './nav-account.html',
})
export class NavAccount {
  private readonly signOut = inject(SignOut);
  private readonly store = inject(Store);

  readonly isOutletRegistrationAvailable = input(false);
  readonly leave = output();

  protected readonly balance = rewardBalance();
  protected readonly balanceFormat = this.store.selectSignal(selectLoyaltyCurrencyFormat);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly outlet = this.store.selectSignal(selectContactOutlet);
  protected readonly support = this.store.selectSignal(selectSupport);

  protected logOut(): void {
    this.leave.emit();
    this.signOut.start();
  }
}
