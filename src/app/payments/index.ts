export * from './amount-under-way';
export * from './awaited-payments';
export * from './choice/payment-choice';
export * from './choice/payment-step';
export * from './hand-off/payment-hand-off';
export * from './pay-later/failed-payment-notice';
export * from './pay-later/order-payment';
