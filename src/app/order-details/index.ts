export { OrderDetailsService } from './order-details-service';
export { OrderTotals } from './totals/order-totals';
