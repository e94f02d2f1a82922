export {
  notificationsPending,
  notificationsSetLastRead,
  notificationsSetPopupShown,
} from './notifications/actions';
export { OfflineNotice } from './offline/offline-notice';
export { OfflineModeGuard } from './offline/offline-mode-guard';
export { AppOpened } from './app-opened';
export { NotificationBell } from './notifications/notification-bell';
export { ArbitraryNotificationService } from './arbitrary-notifications/arbitrary-notification-service';
