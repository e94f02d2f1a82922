export { OrderDetailsService } from './order-details-service';
