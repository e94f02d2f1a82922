/*
 * Runs the main menu, both as a row and as the panel on phones. The items of `MainNavigation`
 * become a signal, `items` removes what the menu must not show, and `wrapped` finds those that
 * don't fit the row, which `overflow` then offers separately. Leaving a page closes the list of
 * further items and the dialogs here, while the menu itself belongs to the parent, which is told
 * through `closeMenu`.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { selectOnline } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { ClickOutside } from '#app/ui/click-outside/click-outside';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { MainNavigation } from './main-navigation';
import { NavAccount } from './nav-account';
import { rewardBalance } from './reward-balance';
import { RouterService } from './router-service';
import { otherSide, SideSwitch } from './side-switch';
import { wrappedItems } from './wrapped-items';

/** The main pages: a row under the header, on phones the panel behind its menu button. */
@Component({
  selector: 'kav-nav',
  imports: [ClickOutside, Icon, NavAccount, NgTemplateOutlet, RouterLink, TranslatePipe],
  templateUrl: './nav.html',
  styleUrl: './nav.css',
  encapsulation: ViewEncapsulation.None,
  host: { '(keydown.escape)': 'isMoreOpen.set(false)' },
})
export class Nav {
  private readonly modalService = inject(ModalService);
  private readonly routerService = inject(RouterService);
  private readonly store = inject(Store);
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  readonly isOutletRegistrationAvailable = input(false);
  readonly closeMenu = output();

  protected readonly sideSwitch = inject(SideSwitch);
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly marksPromotionTrackingNew = injectCountryRules().marksPromotionTrackingNew;
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly isMoreOpen = signal(false);
  /**
   * Undefined until the first URL comes through, then looked up anew for each change of URL.
   */
  protected readonly activeLink = toSignal(
    this.store.select(routerUrlSelector).pipe(map((url) => this.routerService.getActualNavItem(url))),
  );

  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly balance = rewardBalance();
  /**
   * Empty until the user and the settings are loaded, so the menu starts without entries.
   */
  private readonly allItems = toSignal(inject(MainNavigation).getNavigationItems(), { initialValue: [] });
  /**
   * The rewards page shows only once there is a balance. The comparison is with null, so a balance
   * of 0 keeps it.
   */
  protected readonly items = computed(() => {
    const items = this.allItems().filter(
      ({ hiddenInMenu, link }) => !hiddenInMenu && (link !== '/rewards' || this.balance() !== null),
    );
    // Sub-distributors get the way to their other side as the last entry, whichever side they are
    // on.
    return this.userType() === UserType.SubDistributor ? [...items, otherSide()] : items;
  });

  /**
   * Has to stand after `list` and `items`, because fields are initialized in order and both are
   * passed on here. The result is matched by name below, so two items with the same name would
   * move to the overflow together.
   */
  private readonly wrapped = wrappedItems(this.list, this.items);
  /** What the row has no room for. */
  protected readonly overflow = computed(() =>
    this.isWide() ? this.items().filter(({ name }) => this.wrapped().includes(name)) : [],
  );

  protected tracking(name: string): string {
    return trackingData('link_click', name, 'Home');
  }

  /**
   * Closes every dialog, so a dialog that should stay open must be opened after this call.
   */
  protected leave(): void {
    this.isMoreOpen.set(false);
    this.closeMenu.emit();
    this.modalService.closeAll();
  }

  protected offerToGoOnline(itemUrl: string): void {
    // Must come first: `leave` closes all dialogs and would take the one opened next with it.
    this.leave();
    this.modalService.toggleModal(ModalId.unavailableInOffline, true, { itemUrl });
  }
}
