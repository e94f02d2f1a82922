export { rejectionKeyOf } from './dialog/order-reasons';
export { OrderDetailsService } from './order-details-service';
export { OrderTotals } from './totals/order-totals';
