export { FulfillmentCenterGuard } from './guard/fulfillment-center-guard';
export { keepOutletInAddress } from './outlet-selector/outlet-in-address';
export { OutletSelector } from './outlet-selector/outlet-selector';
export { WarehouseSelectButton } from './warehouse-select-button/warehouse-select-button';
export { WarehouseSelector } from './warehouse-selector/warehouse-selector';
