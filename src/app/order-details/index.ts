export { OrderDetailsService } from './order-details-service';
export { OrderPapers } from './documents/order-papers';
export { OrderTotals } from './totals/order-totals';
