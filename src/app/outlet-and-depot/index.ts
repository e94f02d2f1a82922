export { warehousesPending, warehousesRewardsPending } from './warehouses/actions';
export {
  selectWarehouses,
  selectWarehousesFetched,
  selectWarehousesRewardFetched,
  selectWarehousesState,
} from './warehouses/selectors';
export { centerName } from './warehouses/center-name';
export { CurrentCenter } from './warehouses/current-center';
export { FulfillmentCenterGuard } from './warehouses/fulfillment-center-guard';
export { WarehouseService } from './warehouses/warehouse-service';
export { OutletSelector, type UserOutlets } from './outlet-selector/outlet-selector';
export { WarehouseSelectButton } from './warehouse-select-button/warehouse-select-button';
export { WarehouseSelector } from './warehouse-selector/warehouse-selector';
