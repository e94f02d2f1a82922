export { SharedDataService } from './shared-data-service';
export { OrderCreationService } from './order-creation-service';
