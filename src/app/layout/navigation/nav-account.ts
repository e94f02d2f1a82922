import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectOutletWithRepresentative, selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { selectLoyaltyCurrencyFormat, selectOnline } from '#app/core/settings/selectors';
import { ModeSwitcher } from '#app/offline/index';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { SignOut } from '../account-menu/sign-out';
import { rewardBalance } from './reward-balance';
import { isOutletUser } from '#app/core/session/sides';

/** What the header holds on wide screens and the menu on phones: points, tutorials, settings, the way out. */
@Component({
  selector: 'kav-nav-account',
  imports: [CurrencyFormatPipe, Icon, ModeSwitcher, RouterLink, TranslatePipe],
  templateUrl: './nav-account.html',
})
export class NavAccount {
  private readonly modalService = inject(ModalService);
  private readonly signOut = inject(SignOut);
  private readonly store = inject(Store);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly offersTutorials = inject(FeaturesService).ShowZubTutorialButton;

  readonly isOutletRegistrationAvailable = input(false);
  readonly leave = output();
  /** Online or offline, which leaves the page and its dialogs where they are. */
  readonly switched = output();

  protected readonly balance = rewardBalance();
  protected readonly balanceFormat = this.store.selectSignal(selectLoyaltyCurrencyFormat);
  private readonly isOrdering = computed(() => isOutletUser(this.userType()));
  /** They are all about ordering. */
  protected readonly hasTutorials = computed(() => this.offersTutorials && this.isOrdering());
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  /** Everybody else finds little to do without the network. Whoever works without it all the same finds back. */
  protected readonly hasModeSwitch = computed(() => this.isOrdering() || !this.isOnline());
  protected readonly representative = this.store.selectSignal(selectOutletWithRepresentative);

  protected showTutorials(): void {
    this.leave.emit();
    this.modalService.toggleModal(ModalId.tutorials, true);
  }

  protected logOut(): void {
    this.leave.emit();
    this.signOut.start();
  }
}
