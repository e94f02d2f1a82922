export * from './actions';
export * from './bell/notification-bell';
export * from './push-message-service';
export * from './arbitrary/arbitrary-notification-service';
