import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, untracked, viewChild, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { OrderNoticesStrip, TabActivity } from '#app/cart/index';
import { selectAuthUser, selectUserType } from '#app/core/auth-state/selectors';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { StandingPage } from '#app/core/router-state/standing-page';
import { pathOf } from '#app/core/routing/path-of';
import { selectCartOrFfcFailingWithoutPr, selectShowApiServerError } from '#app/core/server-error/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { AlertService } from '#app/core/messages/alert-service';
import { lazyComponent } from '#app/ui/lazy-component';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { LegalAcceptance } from '../acceptance/legal-acceptance';
import { AppDownload } from '../app-download/app-download';
import { AppUpdateWarning } from '../app-update-warning/app-update-warning';
import { CartWarnings } from '../cart-warnings/cart-warnings';
import { CheckoutTabWatch } from '../duplicate-tabs/checkout-tab-watch';
import { Footer } from '../footer/footer';
import { Header } from '../header/header';
import { isOutletUser } from '#app/core/session/sides';
import { OrderActions } from '../order-actions/order-actions';
import { OrderContext } from '../order-context/order-context';
import { ServerError } from '../server-error/server-error';
import { DepotSelectButton } from '#app/outlet-and-depot/index';
import { AppOpened } from './app-opened';
import { NEXT_STEP } from './next-step';
import { followOutletLink } from './outlet-link';
import { tellOutletOfOtherTab } from './outlet-of-tab';
import { markPressedControl } from './pressed-control';

/** Failing recommendations are missed on the home page only. */
const selectHasServerTrouble = createSelector(
  routerUrlSelector,
  selectShowApiServerError,
  selectCartOrFfcFailingWithoutPr,
  (url, isAnythingFailing, isOrderingFailing) =>
    url.includes('/home') ? isAnythingFailing : isOrderingFailing,
);

/** The frame of every page for signed-in users. Without a user it is only the page. */
@Component({
  selector: 'kav-layout',
  imports: [
    AlertComponent,
    AppDownload,
    AppUpdateWarning,
    CartWarnings,
    Footer,
    Header,
    NgComponentOutlet,
    NgTemplateOutlet,
    OrderActions,
    OrderContext,
    OrderNoticesStrip,
    RouterOutlet,
    ServerError,
    TranslatePipe,
    DepotSelectButton,
  ],
  templateUrl: './layout.html',
  styleUrls: ['../../ui/kit-orders.css', './layout.css', './page.css', './print.css'],
  encapsulation: ViewEncapsulation.None,
})
export class Layout {
  private readonly header = viewChild(Header);
  private readonly store = inject(Store);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly userType = this.store.selectSignal(selectUserType);

  protected readonly alertService = inject(AlertService);
  /** The latest first. */
  protected readonly messages = toSignal(
    this.alertService.getAll().pipe(map((messages) => messages.toReversed())),
  );
  protected readonly url = inject(StandingPage).url;
  private readonly path = computed(() => pathOf(this.url()));
  protected readonly user = this.store.selectSignal(selectAuthUser);
  protected readonly hasServerTrouble = this.store.selectSignal(selectHasServerTrouble);
  protected readonly isCovered = computed(() => this.header()?.coversPage() ?? false);
  protected readonly hasFooter = computed(() => {
    const isOn = (page: string) => this.url().includes(page);
    const isPaying = isOn('/checkout') || isOn('/retry-payment');
    return !isOn('/track-order') || Boolean(this.user()?.isPopPilotUser && !isPaying);
  });
  /** On wide screens the header has it. */
  protected readonly hasOrderContext = computed(
    () => !this.isWide() && isOutletUser(this.userType()) && ['/home', '/ordering'].includes(this.path()),
  );
  protected readonly hasDepotButton = computed(() => !this.isWide() && this.path() === '/warehouses');
  protected readonly hasNextStep = computed(() => {
    const userType = this.userType();
    return !this.isWide() && userType !== null && userType !== UserType.SalesRepresentative;
  });
  protected readonly nextStep = lazyComponent(() => this.hasNextStep(), inject(NEXT_STEP));

  constructor() {
    const tabActivity = inject(TabActivity);
    const area = computed(() => this.url().split(/[/?#]/)[1]);
    effect(() => {
      area();
      untracked(() => this.noteTab(tabActivity));
    });
    inject(AppOpened);
    inject(CheckoutTabWatch);
    inject(LegalAcceptance).watch();
    followOutletLink();
    tellOutletOfOtherTab();
    markPressedControl();
  }

  /** With each area that is opened. Only who orders has a cart that another tab could have changed. */
  private noteTab(tabActivity: TabActivity): void {
    if (isOutletUser(this.userType())) tabActivity.catchUp();
    tabActivity.mark();
  }
}
