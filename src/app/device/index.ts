export {
  notificationsPending,
  notificationsSetLastRead,
  notificationsSetPopupShown,
} from './notifications/actions';
export { ConnectionService } from './offline/connection-service';
export { OfflineNotice } from './offline/offline-notice';
export { OfflineModeGuard } from './offline/offline-mode-guard';
export { DynamicScriptLoaderService, type PageScript } from './page-scripts/dynamic-script-loader-service';
export { AppOpened } from './app-opened';
export { NotificationBell } from './notifications/notification-bell';
export { ArbitraryNotificationService } from './arbitrary-notifications/arbitrary-notification-service';
