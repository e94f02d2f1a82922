export { ConnectionService } from './connection-service';
export { ModeSwitch } from './mode-switch';
export { ModeSwitcher } from './mode-switcher';
export { OfflineNotice } from './offline-notice';
export { OfflineModeGuard } from './offline-mode-guard';
export { OfflineStatus } from './orders/offline-status';
export { SmsQuestion } from './orders/sms-question';
