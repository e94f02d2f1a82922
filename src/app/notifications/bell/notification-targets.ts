/*
 * Finds the page that a notification leads to, and the promotion or article it speaks of. Links
 * depend on the message type and on the user's side: outlet users go to promotions, articles or
 * orders, distributors only to their own order pages. One lookup in the store's promotions and
 * insights feeds the announcement, the detail link and the note that something is gone. The
 * methods read signals when called, so a computed that uses them follows the store.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { type NotificationMessage, NotificationMessageType } from '#app/api/notifications/types';
import { OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { isOutletUser } from '#app/core/session/sides';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import {
  selectInsights,
  selectInsightsFetched,
  selectPromotionsFetched,
  selectStorefrontPromotions,
} from '#app/marketing/index';

/**
 * distributorLinkOf picks the page by this list and the next; an order whose status is in neither
 * gets no link.
 */
const newStatuses: readonly string[] = [
  OrderStatus.Received,
  OrderStatus.SentToDistributor,
  OrderStatus.Confirmed,
  OrderStatus.Cancelled,
];
const confirmedStatuses: readonly string[] = [
  OrderStatus.OnTheWay,
  OrderStatus.Delivered,
  OrderStatus.ConfirmedDelivery,
];
/**
 * Guards linkOf: a type outside the enum would otherwise count as one about an order and lead an
 * outlet user to '/orders'.
 */
const knownTypes: readonly string[] = Object.values(NotificationMessageType);

/** As the router takes it: it encodes each part itself. */
type PageLink = readonly string[];

/** A promotion or an article that a notification speaks of. */
interface Announced {
  readonly message: NotificationMessage;
  readonly title: string;
  readonly picture?: string;
  readonly link: PageLink;
}

/** Where the things are that notifications speak of. Reads signals. */
@Service()
export class NotificationTargets {
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);
  private readonly promotions = this.store.selectSignal(selectStorefrontPromotions);
  private readonly hasPromotions = this.store.selectSignal(selectPromotionsFetched);
  private readonly insights = this.store.selectSignal(selectInsights);
  private readonly hasInsights = this.store.selectSignal(selectInsightsFetched);

  /** Nothing where this user has no page for it. */
  linkOf(message: NotificationMessage): PageLink | null {
    if (!knownTypes.includes(message.messageType)) return null;
    if (!isOutletUser(this.userType())) return this.distributorLinkOf(message);
    const list = listOf(message);
    if (!list) return orderLink('/orders', message);
    // With the setting on, a promotion found with code 'p1' gives ['/promotions', 'p1']. With the
    // setting off, or nothing found, the link stops at ['/promotions'].
    const code = this.settings().navigateToPromotionAndInsightDetail && this.find(message)?.code;
    return code ? [list, code] : [list];
  }

  /** Nothing for those about orders, and for what the store no longer holds. */
  announcedBy(message: NotificationMessage): Announced | null {
    const found = this.find(message);
    const link = this.linkOf(message);
    if (!found || !link) return null;
    // The server's body goes before the name in the store. An empty body falls through, and with
    // no name either the title is empty.
    return {
      message,
      title: message.body || ('displayName' in found ? found.displayName : found.name) || '',
      picture: found.mobileBannerUrl || found.desktopBannerUrl,
      link,
    };
  }

  /** That its promotion is over, or its article gone, as a translation key. While they load, nobody knows. */
  endOf(message: NotificationMessage): string | null {
    if (this.find(message)) return null;
    if (message.messageType === NotificationMessageType.PROMOTION) {
      // The lookup also fails while the list is not fetched yet, so only this flag tells "over"
      // from "not here yet".
      return this.hasPromotions() ? 'notification.promotion-is-over' : null;
    }
    const isGone = message.messageType === NotificationMessageType.INSIGHT && this.hasInsights();
    return isGone ? 'notification.article-is-gone' : null;
  }

  /**
   * Matches by strict equality, so the id and the notification data must be of the same type.
   * Messages about orders end in undefined.
   */
  private find({ messageType, notificationData }: NotificationMessage) {
    if (messageType === NotificationMessageType.PROMOTION) {
      return this.promotions().find(({ id }) => id === notificationData);
    }
    if (messageType === NotificationMessageType.INSIGHT) {
      return this.insights().find(({ id }) => id === notificationData);
    }
    return undefined;
  }

  /**
   * Without an order number there is no link at all, as both pages are opened for one order. Each
   * page also has its own switch, and with both off nothing is linked.
   */
  private distributorLinkOf(message: NotificationMessage): PageLink | null {
    const sells = this.userType() === UserType.Distributor || this.userType() === UserType.SubDistributor;
    const status = message.orderStatus ?? '';
    if (!sells || !message.orderNumber) return null;
    if (this.storeSettings()?.showNewOrdersOnDistributorPortal && newStatuses.includes(status)) {
      return orderLink('/distributor/new-orders', message);
    }
    if (this.features.ConfirmedOrdersPageForDistributor && confirmedStatuses.includes(status)) {
      return orderLink('/distributor/confirmed-orders', message);
    }
    return null;
  }
}

/**
 * Null means that the message is about an order, and linkOf then takes the orders page.
 */
const listOf = ({ messageType }: NotificationMessage) => {
  if (messageType === NotificationMessageType.PROMOTION) return '/promotions';
  return messageType === NotificationMessageType.INSIGHT ? '/trends' : null;
};

/**
 * With order number '7' this gives ['/orders', '7'], without one just ['/orders'].
 */
const orderLink = (page: string, { orderNumber }: NotificationMessage): PageLink =>
  orderNumber ? [page, orderNumber] : [page];
