export * from './connection-service';
export * from './mode-change';
export * from './mode-switcher';
export * from './offline-notice';
export * from './offline-mode-guard';
export * from './orders/offline-status';
export * from './orders/sms-question';
