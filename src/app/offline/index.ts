export { OfflineNotice } from './offline-notice';
export { OfflineModeGuard } from './offline-mode-guard';
