export { amountUnderWay } from './amount-under-way';
export { isAwaited, isUnheard, noteReturn } from './awaited-payments';
export { PaymentChoice } from './choice/payment-choice';
export { PaymentStep } from './choice/payment-step';
export { PaymentHandOff } from './hand-off/payment-hand-off';
export { FailedPaymentNotice } from './pay-later/failed-payment-notice';
export { OrderPayment } from './pay-later/order-payment';
