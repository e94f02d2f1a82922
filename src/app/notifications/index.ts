export { notificationsPending, notificationsSetLastRead, notificationsSetPopupShown } from './actions';
export { NotificationBell } from './notification-bell';
export { ArbitraryNotificationService } from './arbitrary/arbitrary-notification-service';
