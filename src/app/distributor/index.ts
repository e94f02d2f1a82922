export { DistributorCatalogService } from './catalog/distributor-catalog-service';
export { DistributorOrdersService } from './orders/distributor-orders-service';
