export { notificationsPending, notificationsSetLastRead, notificationsSetPopupShown } from './actions';
export { NotificationBell } from './bell/notification-bell';
export { PushMessageService } from './push-message-service';
export { ArbitraryNotificationService } from './arbitrary/arbitrary-notification-service';
