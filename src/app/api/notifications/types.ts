export const NotificationMessageType = {
  ORDERSTATUSCHANGED: 'OrderStatusChangedEventNotification',
  ORDERCANCELEDBYDISTRIBUTOR: 'OrderCancelledByDistributorEventNotification',
  ORDERCANCELEDBYCUSTOMER: 'OrderCancelledByCustomerEventNotification',
  ORDERCANCELEDBYCUSTOMERDISTRIBUTOR: 'OrderCancelledByCustomerDistributorEventNotification',
  ORDERCREATEDDISTRIBUTOR: 'OrderCreatedDistributorEventNotification',
  ORDERPAIDEVENT: 'OrderPaidEventNotification',
  PROMOTION: 'PromotionAddEventNotification',
  INSIGHT: 'InsightAddEventNotification',
  GPSADDEVENT: 'GpsDataAddEventNotification',
  GPSCHANGEDEVENT: 'GpsChangedEventNotification',
} as const;

export type NotificationMessageType = (typeof NotificationMessageType)[keyof typeof NotificationMessageType];

export interface NotificationMessage {
  id: string;
  messageType: NotificationMessageType;
  isRead?: boolean;
  createdDate: string;
  /** Both only on messages about an order. */
  orderNumber?: string;
  orderStatus?: string;
  /** The server's own text, for kinds that have none in the client. */
  body?: string;
  /** Id of the promotion or insight that was added. */
  notificationData?: string;
  /** Only on messages about the tracking of a delivery. */
  notificationMessageData?: { estimatedTimeArrival?: { value: string } };
}

/** A free message of the brewer's, shown once on each device. */
export interface ArbitraryNotification {
  id: string;
  title: string;
  body: string;
  link?: string;
}

/** A message that phones have shown, at its full length. */
export interface MobilePushNotification {
  name: string;
  shortDescription: string;
  /** HTML. */
  detailDescription?: string;
  pushedDate: string;
  desktopImageUrl: string;
  mobileImageUrl: string;
}
