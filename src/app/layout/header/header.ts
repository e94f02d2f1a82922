/*
 * Keeps the state of the page header: which of its two menus is open and what the type of user
 * lets the template show. `isMenuOpen` is the centre of it: the screen width, close requests and
 * the handlers below write it, and `coversPage` derives from it for whoever holds the component.
 * There are two ways to close the menu, one that gives the focus back and one for moving on.
 */
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { UserType } from '#app/api/security/types';
import { CartIcon } from '#app/cart/index';
import { selectUserType } from '#app/core/auth-state/selectors';
import { selectHeaderLogo } from '#app/core/cms-images/cms-images';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { NotificationBell } from '#app/notifications/index';
import { OfflineStatus } from '#app/offline/index';
import { trackingData } from '#app/ui/bem';
import { closeOnRequest } from '#app/ui/float/close-request';
import { Icon } from '#app/ui/icon/icon';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { AccountMenu } from '../account-menu/account-menu';
import { Nav } from '../navigation/nav';
import { rewardBalance } from '../navigation/reward-balance';
import { isOutletUser } from '#app/core/session/sides';
import { OrderContext } from '../order-context/order-context';
import { CutOff } from './cut-off';
import { HeaderNotes } from './header-notes';
import { selectCanRegisterOutlets } from './outlet-registration';

/** On both of their sides. */
const distributors: readonly (UserType | null)[] = [UserType.Distributor, UserType.SubDistributor];

/** The top of every page: who orders, the way to the cart and the messages, and the main pages. */
@Component({
  selector: 'kav-header',
  imports: [
    AccountMenu,
    CartIcon,
    CurrencyFormatPipe,
    CutOff,
    HeaderNotes,
    Icon,
    Nav,
    NotificationBell,
    OfflineStatus,
    OrderContext,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './header.html',
  styleUrl: './header.css',
  encapsulation: ViewEncapsulation.None,
})
export class Header {
  /**
   * A required query throws when it is read while no `#menuButton` is rendered. `closeMenu` reads
   * it, so the template must keep that element as long as the menu can be open.
   */
  private readonly menuButton = viewChild.required<ElementRef<HTMLElement>>('menuButton');
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly userType = this.store.selectSignal(selectUserType);

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly isMenuOpen = signal(false);
  protected readonly isAccountMenuOpen = signal(false);
  /** The open menu covers the page on phones. */
  readonly coversPage = computed(() => this.isMenuOpen() && !this.isWide());

  protected readonly isOrdering = computed(() => isOutletUser(this.userType()));
  /**
   * The distributor types are listed separately, so they count even when `isOutletUser` says no.
   */
  protected readonly hasNotifications = computed(
    () => this.isOrdering() || distributors.includes(this.userType()),
  );
  protected readonly balance = rewardBalance();
  protected readonly balanceFormat = this.store.selectSignal(selectLoyaltyCurrencyFormat);
  protected readonly logo = this.store.selectSignal(selectHeaderLogo);
  protected readonly canRegisterOutlets = this.store.selectSignal(selectCanRegisterOutlets);

  constructor() {
    // Otherwise the menu would open by itself when the window narrows again.
    effect(() => {
      // Only `isWide` is read here, so opening the menu does not run the effect again. The signal
      // is set directly instead of through `closeMenu`, so a mere change of width does not move
      // the focus.
      if (this.isWide()) this.isMenuOpen.set(false);
    });
    // Goes through `closeMenu`, so that a close asked for from elsewhere also returns the focus to
    // the button.
    closeOnRequest(this.isMenuOpen, () => this.closeMenu());
  }

  protected tracking(text: string): string {
    return trackingData('icon_click', text, 'Header');
  }

  protected closeMenu(): void {
    // Without this check a call with the menu already closed would pull the focus to the menu
    // button from wherever the user is.
    if (!this.isMenuOpen()) return;
    this.isMenuOpen.set(false);
    this.menuButton().nativeElement.focus();
  }

  /**
   * Unlike `closeMenu` it leaves the focus alone, and it closes the open dialogs as well.
   */
  protected leave(): void {
    this.isMenuOpen.set(false);
    this.modalService.closeAll();
  }
}
