export { warehousesPending, warehousesRewardsPending } from './warehouses/actions';
export {
  selectWarehouses,
  selectWarehousesFetched,
  selectWarehousesRewardFetched,
  selectWarehousesState,
} from './warehouses/selectors';
export { WarehouseService } from './warehouses/warehouse-service';
export { tutorialsPending } from './tutorials/actions';
export { CurrentCenter } from './warehouses/current-center';
export { FulfillmentCenterGuard } from './warehouses/fulfillment-center-guard';
export { OutletSelector, type UserOutlets } from './outlet-selector/outlet-selector';
export { WarehouseSelector } from './warehouse-selector/warehouse-selector';
export { isOutletUser } from './navigation/sides';
export { BackButton } from './back-button/back-button';
export { BasePage } from './base-page/base-page';
export { PageContent, PageSidebar } from './base-page/page-slots';
