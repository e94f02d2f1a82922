/*
 * Renders the messages under the header: the notice for a blocked outlet, the reminder about
 * unsaved catalog changes and two toasts. The component keeps no state of its own; store
 * selectors, notification streams turned into signals and the screen width decide what the
 * template shows. Closing a message goes back to the service behind it instead of changing
 * anything here. The reminder and the order toast appear only while `isWide` is false, the other
 * two at any width.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectContactOutlet, selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { selectStoreSettings, selectSupportPhone } from '#app/core/settings/selectors';
import { Icon } from '#app/ui/icon/icon';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import {
  HeaderNotificationsService,
  OrderDetailsNotificationsService,
} from '#app/ui/toast/notifications-service';
import { Toast } from '#app/ui/toast/toast';
import { isOutletUser } from '#app/core/session/sides';
import { DistributorCatalogService } from '../distributor/distributor-catalog-service';

/**
 * The slash after `orders` matters: '/orders/48213' matches, while the list at '/orders' does not.
 */
const selectIsInOrder = createSelector(routerUrlSelector, (url) => url.includes('/orders/'));

/** Short messages under the header, wherever the user is. */
@Component({
  selector: 'kav-header-notes',
  imports: [Icon, Mark, MarkedText, Toast, TranslatePipe],
  template: `
    @if (isBlocked()) {
      <p class="message">
        {{ 'cart.summary-page.outlet-is-blocked' | translate }}
        @if (phone(); as phone) {
          <kav-marked-text text="cart.summary-page.outlet-is-blocked1" [values]="{ phoneNumber: phone }">
            <a *kavMark="'phone'; let words" class="message__phone" dir="ltr" [href]="'tel:' + phone">{{
              words
            }}</a>
          </kav-marked-text>
        }
      </p>
    }
    @if (!isWide()) {
      @if (hasUnsavedChanges()) {
        <div class="note">
          <kav-icon modifier="note__icon" name="careful" />
          <span class="note__text">{{ 'distributor.catalog.remember-save-changes' | translate }}</span>
          <button
            class="note__close"
            type="button"
            [attr.aria-label]="'ui.modal.close' | translate"
            (click)="distributorCatalogService.showNotification.next(false)"
          >
            <kav-icon name="close" />
          </button>
        </div>
      }
      @if (isInOrder()) {
        <kav-toast
          [message]="orderMessage()"
          (closed)="orderDetailsNotificationsService.hideNotification()"
        />
      }
    }
    <kav-toast [message]="message()" (closed)="headerNotificationsService.hideNotification()" />
  `,
})
export class HeaderNotes {
  protected readonly distributorCatalogService = inject(DistributorCatalogService);
  protected readonly headerNotificationsService = inject(HeaderNotificationsService);
  protected readonly orderDetailsNotificationsService = inject(OrderDetailsNotificationsService);
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly userType = this.store.selectSignal(selectUserType);
  /**
   * Read once when the component is created. It is a plain value, not a signal, so `isBlocked`
   * does not recompute because of it.
   */
  private readonly checksCredit = inject(FeaturesService).OrganizationLevelCreditLimitCheck;

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly isInOrder = this.store.selectSignal(selectIsInOrder);
  protected readonly phone = this.store.selectSignal(selectSupportPhone);
  /**
   * Undefined until the stream first emits, which the template treats as nothing to save. The
   * close button pushes false into this same stream, and that is what takes the reminder away.
   */
  protected readonly hasUnsavedChanges = toSignal(this.distributorCatalogService.showNotification);
  protected readonly message = toSignal(this.headerNotificationsService.getNotifications());
  protected readonly orderMessage = toSignal(this.orderDetailsNotificationsService.getNotifications());

  /** Others than the brewer's own depots deal with cash outlets themselves. */
  protected readonly isBlocked = computed(() => {
    const outlet = this.outlet();
    // A missing outlet passes the first half, since `!undefined` is true, but the check of
    // `isBlocked` below still ends in false. For a blocked cash outlet this is false, so its users
    // see the notice only if `checksCredit` is set.
    const isOwnCustomer = !outlet?.isCashOutlet && Boolean(this.settings()?.isOwnedByBrevanto);
    return (
      isOutletUser(this.userType()) && Boolean(outlet?.isBlocked) && (isOwnCustomer || this.checksCredit)
    );
  });
}
