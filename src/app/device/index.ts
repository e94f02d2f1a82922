export {
  notificationsPending,
  notificationsSetLastRead,
  notificationsSetPopupShown,
} from './notifications/actions';
